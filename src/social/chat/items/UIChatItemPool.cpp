#include "social/chat/items/UIChatItemPool.h"

#include "social/chat/window/UIChat.h"

static UIChatItem* CreateChatItem(ChatItemType type) {
    const UIChat& window = *UIChat::instance();
    return window.ChatItems.at(static_cast<std::size_t>(type))
        ->object->Clone(window.object)
        ->Get<UIChatItem>();
}

UIChatItemPool::OneKind& UIChatItemPool::PoolOf(ChatItemType type) {
    return Pool.try_emplace(type, [type] { return CreateChatItem(type); }).first->second;
}

UIChatItem* UIChatItemPool::GetItem(ChatItemType type) {
    return PoolOf(type).Get();
}

void UIChatItemPool::Release() {
    for (auto& [type, pool] : Pool)
        pool.Release();
    Pool.clear();
}
