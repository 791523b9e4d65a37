/*
 * Pairs those that registered with floating widgets and keeps the widgets from covering each
 * other. Init loads one hidden sample per kind; Register merely enters an owner in the map of its
 * kind, so the two may come in either order. Once lending is enabled and the sample is there,
 * Update gives each active owner a free or newly cloned widget. Owner and widget then point at
 * each other through LinkUIObj and TargetObj, and Unregister undoes both links. SpreadNames runs
 * last and writes its result to the owners' lift.
 */
#include "world/labels/UICharShowInfo.h"

#include <algorithm>
#include <cmath>

#include "common/StringHelper.h"
#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/UICanvas.h"
#include "ui/UIManager.h"
#include "world/labels/ShowInfoLinkObj.h"

COMPONENT(UICharShowInfo);

static void MakeAmong(UIManager& windows) {
    constexpr int aboveTheVillagesControl = 31;  // but below the buttons on it
    Object* labels = Object::Create("UICharShowInfo", windows.object);
    labels->Add<UIRect>()->FillParent();
    labels->Add<UICanvas>()->SetOrder(aboveTheVillagesControl);
    labels->Add<UICharShowInfo>();
}
static const AtStart labels([] { UIManager::Made().Add(&MakeAmong); });

// The list of kinds is filled here once and doesn't grow later: Init's callbacks keep references
// to its elements, which a reallocation would leave dangling.
void UICharShowInfo::Created() {
    _intance = this;
    for (const auto& [type, name] : {std::pair{ShowInfoType::ShowInfo_Notice, "ShowInfo_Notice"},
                                     {ShowInfoType::ShowInfo_Other, "ShowInfo_Other"},
                                     {ShowInfoType::ShowInfo_Damage, "ShowInfo_Damage"},
                                     {ShowInfoType::ShowInfo_Collection, "ShowInfo_Collection"},
                                     {ShowInfoType::ShowInfo_ChatBox, "ShowInfo_ChatBox"}})
        _kinds.push_back({type, name});
}

// The type must be one of those listed in Created, since the result of the search is used as it
// is.
UICharShowInfo::Kind& UICharShowInfo::KindOf(ShowInfoType type) {
    return *std::find_if(_kinds.begin(), _kinds.end(), [&](const Kind& kind) { return kind.type == type; });
}

// Widgets

void UICharShowInfo::Init() {
    constexpr std::int32_t widgets = 15;
    const std::string address = AddressReader::GetAddress(widgets);
    for (Kind& kind : _kinds) {
        // Kinds that have their sample are passed over, so a repeated Init asks only for what is
        // still absent.
        if (kind.LinkObjPrefab) continue;
        LoadFileManager::LoadAndInstantiate<ShowInfoLinkObj>(StringHelper::Format(address, kind.name), object)
            .Completed.Add({this, [this, &kind](ShowInfoLinkObj* sample) {
                                if (sample) OnLoadUI(kind, sample);
                            }});
    }
}

void UICharShowInfo::OnLoadUI(Kind& kind, ShowInfoLinkObj* sample) {
    SetRectTransform(*sample);
    sample->object->SetActive(false);
    if (kind.LinkObjPrefab) kind.LinkObjPrefab->object->Destroy();  // asked for twice
    kind.LinkObjPrefab = sample;
}

void UICharShowInfo::SetRectTransform(ShowInfoLinkObj& widget) {
    widget.object->SetParent(object);
    widget.object->transform.SetLocalScale({1, 1, 1});
    UIRect& rect = *widget.Position();
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetAnchoredPosition({0, 0});
}

// Needs the sample of the kind, which Update checks first. A widget is free when its TargetObj is
// empty, so the caller must set that before asking again, or the same widget would be lent twice.
ShowInfoLinkObj& UICharShowInfo::GetObjFromPool(Kind& kind) {
    for (ShowInfoLinkObj* widget : kind.LinkObjPool)
        if (widget && !widget->TargetObj) return *widget;
    Object* made = kind.LinkObjPrefab->object->Clone(object);
    made->SetName(std::string(kind.name) + "_" + std::to_string(kind.LinkObjCounter++));
    auto* widget = made->Get<ShowInfoLinkObj>();
    SetRectTransform(*widget);
    if (kind.type == ShowInfoType::ShowInfo_Notice) made->SetSiblingIndex(0);  // what people say lies above
    kind.LinkObjPool.emplace_back(widget);
    return *widget;
}

void UICharShowInfo::UnLinkObj(ShowInfoLinkObj& widget) {
    widget.TargetObj = nullptr;
    widget.object->SetActive(false);
}

void UICharShowInfo::SetIsEnable(bool enable) {
    _isEnable = enable;
    if (!enable) ClearAll();
}

// Samples and registrations stay, so lending can start again without another Init or Register.
void UICharShowInfo::ClearAll() {
    for (Kind& kind : _kinds) {
        for (ShowInfoLinkObj* widget : kind.LinkObjPool)
            if (widget) widget->object->Destroy();
        kind.LinkObjPool.clear();
    }
}

// Those who need them

bool UICharShowInfo::Register(ShowInfoBase& info) {
    // A new id makes an empty place, and a place whose owner has gone is empty too; both are
    // taken. Registering the same owner twice gives true again.
    Ref<ShowInfoBase>& place = KindOf(info.type).AllShowInfo[info._uid];
    if (!place) place = &info;
    return place == &info;
}

void UICharShowInfo::Unregister(ShowInfoBase& info) {
    ShowInfoLinkObj* widget = info.LinkUIObj;
    info.LinkUIObj = nullptr;
    if (widget && (!widget->TargetObj || widget->TargetObj == &info))  // else another one has it already
        UnLinkObj(*widget);
    // It is gone already for whoever asks; another one of its id isn't.
    auto& all = KindOf(info.type).AllShowInfo;
    const auto found = all.find(info._uid);
    if (found != all.end() && (!found->second || found->second == &info)) all.erase(found);
}

void UICharShowInfo::Update() {
    if (!_isEnable) return;
    for (Kind& kind : _kinds) {
        if (!kind.LinkObjPrefab) continue;
        for (const auto& [uid, info] : kind.AllShowInfo) {
            if (!info || info->LinkUIObj || !info->IsActive()) continue;
            ShowInfoLinkObj& widget = GetObjFromPool(kind);
            // Both links are set before OnLink, where the owner may already want to fill its
            // widget.
            widget.TargetObj = info;  // who shows it when it is in its place
            info->LinkUIObj = &widget;
            info->OnLink();
        }
    }
    SpreadNames();
}

/// Those that would cover each other stand one above the other, the nearest lowest; bubbles above all of
/// them.
void UICharShowInfo::SpreadNames() {
    constexpr float height = 22, gap = 6, speed = 10;
    struct Label {
        ShowInfoBase* info;
        Vector2 place, size;

        bool Meets(const Label& other) const {
            // Compares doubled distances with summed sizes, which spares halving both. Two names
            // 22 high at 100 and 110 meet, as 20 < 44; at exactly 22 apart they only touch, and
            // the strict comparison lets them stand.
            const Vector2 apart = glm::abs(place - other.place) * 2.0f, both = size + other.size;
            return apart.x < both.x && apart.y < both.y;
        }
        void StandOn(const Label& other) { place.y = other.place.y + (size.y + other.size.y) / 2; }
    };
    const auto shown = [&](ShowInfoType type) {
        std::vector<Label> labels;
        for (const auto& [uid, info] : KindOf(type).AllShowInfo) {
            if (!info || !info->LinkUIObj || !info->LinkUIObj->object->IsShownItself()) continue;
            const UIRect& rect = *info->LinkUIObj->Position();
            // The position on the screen already contains the lift. It is taken off so that places
            // are worked out afresh each time; otherwise the labels would climb further with every
            // frame.
            labels.push_back({info, rect.AnchoredPosition() - Vector2(0, info->lift), rect.Size()});
        }
        std::ranges::sort(labels, {}, [](const Label& label) { return label.place.y; });
        return labels;
    };
    // The cap keeps a long frame from overshooting: a step of 0.02 seconds covers a fifth of the
    // way, one of 0.1 or more all of it.
    const float share = std::min(Clock::Delta() * speed, 1.0f);
    const auto lift = [&](const Label& label, float usual) {
        // Moves the lift towards the height gained. For a gain of 22 and a share of 0.2 it goes
        // from 0 to 4.4, then 7.92; when nothing is in the way the gain is 0 and the label sinks
        // back.
        label.info->lift += (label.place.y - usual - label.info->lift) * share;
    };

    std::vector<Label> names = shown(ShowInfoType::ShowInfo_Notice);
    for (Label& name : names) {
        const Text* text = name.info->LinkUIObj->object->GetBelow<Text>(true);
        // A short name takes up only the width of its text, and a long one no more than its
        // widget: 50 in a widget of 120 counts as 56 with the gap.
        name.size = {(text ? std::min(text->PreferredSize().x, name.size.x) : 0) + gap, height};
    }
    // Goes upwards, so those below have their final places already. Three names of one column at
    // 0, 5 and 10 end at 0, 22 and 44: the third first stands on the lowest, then meets the second
    // and moves on.
    for (auto name = names.begin(); name != names.end(); ++name) {
        const float usual = name->place.y;
        for (auto below = names.begin(); below != name; ++below)
            if (name->Meets(*below)) name->StandOn(*below);
        lift(*name, usual);
    }
    // Raised names may have passed others, and a bubble has to try them from the lowest up to be
    // pushed past one after the other. Bubbles aren't compared among themselves.
    std::ranges::sort(names, {}, [](const Label& name) { return name.place.y; });
    for (Label& bubble : shown(ShowInfoType::ShowInfo_Other)) {
        const float usual = bubble.place.y;
        for (const Label& name : names)
            if (bubble.Meets(name)) bubble.StandOn(name);
        lift(bubble, usual);
    }
}
