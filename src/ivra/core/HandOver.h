#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/Twin.h"

/// Lists that the client gets through a component, in a later update and in parts, the last of which says so:
///
///     HandOver("FriendNativeManager", "AddFriendList", friends);
///     network::Send(Social::ePacketId::A_SocialSubscribe, eErrorId::Success);
///
/// What the component wants to read before the list stands behind it here. Where the list is all of the
/// answer, a script's refusal goes the same way:
///
///     void Answer(eErrorId result, const std::vector<sPlayerMailBody>& bodies = {}) {
///         HandOver("MailNativeManager", "AddMailBodyList", bodies, result);
///     }
///     const network::On read(13402, "Q_GetMailBody", [](auto&, eErrorId why) { Answer(why); }, &Read);
template <class List, class... Before>
void HandOver(const char* component, const char* method, const List& list, const Before&... before) {
    using Element = std::remove_cvref_t<decltype(*std::begin(list))>;
    const auto count = static_cast<std::uint32_t>(std::size(list));
    auto bytes = std::make_shared<std::vector<std::byte>>(count * PackedSize<Element>);
    for (std::byte* next = bytes->data(); const Element& element : list) {
        Pack(next, element);
        next += PackedSize<Element>;
    }
    network::Later([=] {
        constexpr std::uint32_t mostAtOnce = 30;
        const Twin* taker = FindTwin(component);
        for (std::uint32_t begin = 0; taker && (begin == 0 || begin < count); begin += mostAtOnce) {
            const std::uint32_t left = count - begin;
            const NArray part{left > 0 ? bytes->data() + begin * PackedSize<Element> : nullptr,
                              std::min(left, mostAtOnce)};
            taker->Call(method, before..., part, std::int32_t{left <= mostAtOnce});
        }
        library::Later([bytes] {});  // the client may look at them until the next update
    });
}
