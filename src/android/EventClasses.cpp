#include "android/Classes.h"
#include "android/EventStream.h"
#include "engine/core/life/Guarded.h"

namespace Java {
namespace {

EventStream& StreamOf(const Object& self) {
    return EventStream::Of(At(self->fields, 4).Text());
}

/// Failures stay in here: the caller could do nothing about them.
template <class Work>
Method Doing(const char* what, Work work) {
    return [=](const Object& self, const Arguments& arguments) {
        Guarded(what, nullptr, [&] { work(self, arguments); });
        return Value();
    };
}

}  // namespace

/// Made from key id, secret, region, stream name and cache folder. The region is the address that the events
/// are sent to.
std::vector<Class> EventClasses() {
    const auto open = [](const Object& self, const Arguments& given) {
        StreamOf(self).Open(At(given, 0).Text(), At(given, 1).Text(), At(given, 2).Text());
    };
    const auto write = [](const Object& self, const Arguments& given) {
        StreamOf(self).Write(At(given, 1).Text(), At(given, 0).Text());
    };
    const auto flush = [](const Object& self, const Arguments&) { StreamOf(self).Flush(); };
    const auto purge = [](const Object& self, const Arguments&) { StreamOf(self).Purge(); };
    return {{"com.jux.sdk.kestrel.AWSKinesisWrapper",
             {{constructor, Doing("opening the event stream", open)},
              {"write", Doing("recording an event", write)},
              {"flush", Doing("sending events", flush)},
              {"purgeBuffer", Doing("deleting events", purge)}}}};
}

}  // namespace Java
