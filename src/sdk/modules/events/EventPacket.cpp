/*
 * Builds the JSON text of an event from the packet's own fields and from a context that is
 * gathered when the packet is made. The ids are asked for anew each time, so two packets can
 * differ when an account changes between them.
 */
#include "sdk/modules/events/EventPacket.h"

#include "sdk/core/foundation/Collections.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/modules/events/JUXEventCollection.h"

namespace JUX {

Json EventPacketContext::ToJObject() const {
    return {{"juxid", JUXID}, {"game_id", gameId}, {"uiid", uiid}, {"udid", udid}, {"adid", adid}};
}

EventPacketContext EventPacketContextProvider::CreateEventPacketContext() const {
    // Filled in by position, so the order has to stay that of the struct's fields. All of them are
    // strings: a swap would compile and put ids under the wrong keys.
    return {GetJUXId(), GetGameId(), GetUIID(), GetUDID(), GetADID()};
}

std::string EventPacketContextProvider::GetJUXId() {
    return JUXEventCollection::GetAccountCompactProxy().GetJUXId();
}
std::string EventPacketContextProvider::GetUIID() {
    return UIIDFactory::GetUIID();
}
std::string EventPacketContextProvider::GetUDID() {
    return UDIDManager::SharedInstance().GetUDID();
}
std::string EventPacketContextProvider::GetADID() {
    return DeviceInfoHelper::GetAdId();
}

// The time is the one the raw event took when it was built, not that of writing.
std::string EventPacket::Stringify() const {
    return JObjectExtend::ToSimpleString({{"version", "v1"},
                                          {"event",
                                           {{"name", rawEvent.name},
                                            {"level", level},
                                            {"time", rawEvent.GetInitTime()},
                                            {"ip", ip},
                                            {"value", rawEvent.value}}},
                                          {"context", context.ToJObject()},
                                          {"app", {{"version", gameVersionName}}}});
}

}  // namespace JUX
