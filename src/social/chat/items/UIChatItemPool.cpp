/*
 * Makes and keeps chat items by kind: a kind's pool comes into being at its first use, with a
 * factory that clones the window's sample, so the window must exist whenever a new item is made.
 */
#include "social/chat/items/UIChatItemPool.h"

#include "social/chat/window/UIChat.h"

namespace UIChatItemFactory {
static UIChatItem* CreateChatItem(ChatItemType type) {
    const UIChat& window = *UIChat::instance();
    return window.ChatItems.at(static_cast<std::size_t>(type))
        ->object->Clone(window.object)
        ->Get<UIChatItem>();
}
}  // namespace UIChatItemFactory

UIChatItemPool::OneKind& UIChatItemPool::PoolOf(ChatItemType type) {
    return Pool.try_emplace(type, [type] { return UIChatItemFactory::CreateChatItem(type); }).first->second;
}

UIChatItem* UIChatItemPool::GetItem(ChatItemType type) {
    return PoolOf(type).Get();
}

void UIChatItemPool::Release() {
    for (auto& [type, pool] : Pool)
        pool.Release();
    Pool.clear();
}
