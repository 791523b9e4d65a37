/*
 * Gives each event its time at construction, as a text from the Java side.
 */
#include "sdk/modules/events/RawEvent.h"

#include "android/Java.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

namespace EventCollectionHelper {
std::string GetAWSServerTimestamp() {
    const std::string time =
        Java::Call("com.jux.kestrel.EventCollectionHelper", "getAWSServerTimestamp").Text();
    UniformLogger::Info("EventCollectionHelper", "initTime:" + time);
    return time;
}
}  // namespace EventCollectionHelper

}  // namespace

// Each construction calls into Java, even that of an empty packet. Copies keep the time they were
// given, so wrapping an event up later doesn't change it.
RawEvent::RawEvent(std::string name, Json value)
    : name(std::move(name)),
      value(std::move(value)),
      _initTime(EventCollectionHelper::GetAWSServerTimestamp()) {}

}  // namespace JUX
