#pragma once

#include <map>

#include "social/chat/items/UIChatItem.h"

/// The lines that the chat's list borrows, by kind. The window has a sample of each.
class UIChatItemPool {
public:
    UIChatItem* GetItem(ChatItemType type);
    void Recycle(UIChatItem& item) { PoolOf(item.itemType).Recycle(item); }
    void Release();

private:
    using OneKind = BasePolymorphicPool<UIChatItem>;
    OneKind& PoolOf(ChatItemType type);

    std::map<ChatItemType, OneKind> Pool;
};
