#pragma once

#include <unordered_map>
#include <utility>

#include "engine/core/Object.h"
#include "ui/badges/RedPointManager.h"

/// Base of every kind of badge. Features set a badge by its key, windows listen to it by its key, and either
/// may come first: a badge is made when it is first asked for.
///
///     RedPointItem::SetStatusForCall(itemPKey, true);
///     RedPointMainUI::Light(MainUIType::Vip, VipRedPoint);   // shows the node while the badge is lit
///
/// A kind with links below its badges has a function `initRelation` that makes them, run by the first `Get`.
template <class Kind, RedPointRule rule, class... Key>
class RedPointKind {
public:
    static RedPoint Get(Key... key) {
        LinkOnce();
        const std::int32_t number = (0 + ... + static_cast<std::int32_t>(key));
        const auto found = s_map.find(number);
        if (found != s_map.end()) return found->second;
        return s_map[number] = std::make_shared<RedPointBase>(rule, number, Kind::firstCount);
    }

    /// Whether it is lit, by itself or by one below.
    static bool GetStatusForCall(Key... key) {
        const RedPoint node = Kind::Get(key...);
        return node && node->GetStatus();
    }
    static void SetStatusForCall(Key... key, bool status) { Set(key..., status); }

    /// Shows a node exactly while the badge is lit, from now on. A window that lacks the node shows nothing.
    static void Light(Key... key, Object* node) {
        if (!node) return;
        const auto show = [node](RedPointResults results) {
            node->SetActive(results[RedPointSlot::Shown] != 0);
        };
        AddItemCallBack(key..., CBRedPointChanged(node, show), true);
    }
    static void AddItemCallBack(Key... key, CBRedPointChanged callback, bool isInit) {
        if (const RedPoint node = Kind::Get(key...)) node->AddCallback(std::move(callback), isInit);
    }
    static void RemoveItemCallBack(Key... key, const CBRedPointChanged& callback) {
        if (const RedPoint node = Kind::Get(key...)) node->RemoveCallback(callback);
    }

    /// Another player comes.
    static void OnLogout() {
        for (const auto& [key, node] : s_map)
            node->Discard();
        s_map.clear();
        s_init_relation = false;
    }

    /// The number that its badges begin with. What is counted above has 1.
    static constexpr std::int32_t firstCount = 0;
    /// A change is told within the call that makes it.
    static constexpr bool isToldAtOnce = false;

protected:
    static void LinkOnce() {
        if constexpr (requires { Kind::initRelation(); })
            if (!std::exchange(s_init_relation, true)) Kind::initRelation();
    }
    static void Set(Key... key, std::int32_t status) {
        const RedPoint node = Kind::Get(key...);
        if (node && node->SetStatus(status) && Kind::isToldAtOnce)
            RedPointManager::Instance()->ProcessChangedRedPoints();
    }

private:
    static inline std::unordered_map<std::int32_t, RedPoint> s_map;
    static inline bool s_init_relation = false;
};
