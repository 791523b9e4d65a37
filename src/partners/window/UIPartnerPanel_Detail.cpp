/*
 * Shows the chosen ride with its abilities and skills, and lets the player saddle it or settle it
 * in the village. While it is visible it follows both the window's data and PartnerShowing, and
 * draws itself again when either changes. The commands write to PartnerShowing and then redraw, so
 * switch, count and buttons come from what is stored there. A ride whose rent is over can be
 * neither saddled nor settled.
 */
#include "partners/window/UIPartnerPanel_Detail.h"

#include <algorithm>

#include <fmt/format.h>

#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "partners/UIPartnerNew.h"
#include "partners/window/UIPartnerDeployBaseDetailTool.h"
#include "partners/window/UIPartnerDetailItems.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIPartnerPanel_Detail);

static PartnerShowing& Showing() {
    return PlayerData::Of<PartnerShowing>();
}

void UIPartnerPanel_Detail::Bind(Binder& bind) {
    BIND_FIELDS(bind, _layoutGroup, commandBtn1, commandBtn2, riderSpeedText, _baseDetail, abilityViews,
                skillItems, command1);
    BIND_HANDLERS(bind, click_CommandBtn1, click_CommandBtn2);
}

void UIPartnerPanel_Detail::onPartnerUIInit(UIPartnerNew& window) {
    // Has to come first, as it stores the window that partnerUI() returns.
    UIPartnerPanel_Abstract::onPartnerUIInit(window);
    command1->setData("", [this](bool isOn) { return settleVeto(isOn); },
                      {this, &UIPartnerPanel_Detail::settleChanged});
}

void UIPartnerPanel_Detail::Shown() {
    UIPartnerData& data = partnerUI()->nowData;
    // Takes whatever arguments come, so the same function serves events with different signatures.
    const auto showPartner = [this](const auto&...) { onChangeSelectPartnerDataEvent(); };
    Showing().OnUpdatePartnerShowingEvent.Add({WhileShown(), showPartner});
    data.onChangePartnerTypeEvent.Add({WhileShown(), [this] { onChangePartnerTypeEvent(); }});
    data.onChangeSelectPartnerDataEvent.Add({WhileShown(), showPartner});
    // Both are called by hand, because changes made while the panel was hidden were not heard.
    onChangePartnerTypeEvent();
    onChangeSelectPartnerDataEvent();
}

void UIPartnerPanel_Detail::onChangePartnerTypeEvent() {
    const UIPartnerData& data = partnerUI()->nowData;
    const bool isRide = data.partnerType == PartnerType::Ride;
    command1->object->SetActive(isRide);
    if (!isRide) return Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(data.partnerType));
    ShowCommands(data.selectPartnerId);
}

void UIPartnerPanel_Detail::onChangeSelectPartnerDataEvent() {
    const UIPartnerData& data = partnerUI()->nowData;
    const auto* ride = data.selectPlayerPartnerData();
    // Without a ride of the player's own, the whole layout is hidden and the old values below
    // don't matter.
    _layoutGroup->SetActive(ride);
    if (!ride) return;
    if (data.partnerType != PartnerType::Ride)
        return Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(data.partnerType));
    _baseDetail->deploy_ride(data);
    // The names follow the order of the fields in PartnerRows, so a change of order there has to
    // be made here too.
    const auto& [own, npc, row, pet, creature, growth] = data.select;
    if (!growth || !row) return;
    if (creature) riderSpeedText->SetText(fmt::format("{}", creature->MoveSpeed));
    constexpr std::int32_t carries = 880036, goes = 880037, trades = 880038;
    // The three places are fixed, so the bound list needs at least three entries.
    abilityViews[0]->setData(carries, static_cast<float>(row->Cargo));
    abilityViews[1]->setData(goes, PlayerPartners::GetRideDist(*row, true));
    abilityViews[2]->setData(trades, PlayerPartners::GetRideTradeSpeed(*row, true));
    ShowSkills(*ride);
    ShowCommands(ride->PartnerId);
    // Set without notice, since a notice would run settleVeto and settleChanged, and the latter
    // comes back here.
    command1->setIsOn(Showing().checkPartnerShowing(ride->PartnerId));
}

// Goes through the rows of all the ride's levels and gives a place to each that has an icon. A
// ride at level 4 with icons at levels 3 and 5 shows the first open and the second locked. Rows
// beyond the last place are left out.
void UIPartnerPanel_Detail::ShowSkills(const Protocol::Data::PartnerData& ride) {
    std::size_t next = 0;
    if (const auto* levels = PlayerData::Of<PartnerService>().rideData.GetListDataGroup(ride.PartnerId)) {
        for (const RideList& level : *levels) {
            const std::string icon = level.Rankicon._String();
            if (icon.empty() || next == skillItems.size()) continue;
            const auto needed = static_cast<std::uint32_t>(ride.GetPartnerLevel(level.Pkey));
            skillItems[next]->object->SetActive(true);
            skillItems[next++]->setData(icon, level.Icontips, ListOf<std::int32_t>(level.TipsValue),
                                        needed > ride.Level);
        }
    }
    // An earlier ride may have filled more places, so the rest are hidden.
    for (; next < skillItems.size(); ++next)
        skillItems[next]->object->SetActive(false);
}

/// How many have settled changes with each choice.
void UIPartnerPanel_Detail::ShowCommands(std::int32_t ride) {
    constexpr std::int32_t livesHere = 1811107, ofAll = 1811108;
    command1->setDesc(StringReader::GetString(livesHere) +
                      StringReader::GetString(ofAll, Showing().partnerShowingCount(),
                                              PartnerShowing::MaxShowingPartnerCount));
    // The two buttons share one condition, so exactly one of them is offered: saddle or unsaddle.
    const bool isSaddled = Showing().CheckRideEquipedInUIPartner(ride);
    commandBtn1->SetActive(!isSaddled);
    commandBtn2->SetActive(isSaddled);
}

// Choices

bool UIPartnerPanel_Detail::WarnOfOverRent() const {
    constexpr std::int32_t timeIsOver = 1811277;
    const bool isOver = PlayerData::Of<PlayerPartners>().IsRentOver(Protocol::eRentType::Ride,
                                                                    partnerUI()->nowData.selectPartnerPKey);
    return UIPromptMessage::Refuse(isOver ? timeIsOver : 0);
}

// True lets the switch turn. Sending a ride away needs no check, while settling one is tested for
// rent, saddle and room in that order, and the first hindrance is the one told.
bool UIPartnerPanel_Detail::settleVeto(bool isOn) const {
    constexpr std::int32_t isSaddled = 1070221, isFull = 1900037;
    if (!isOn) return true;
    if (WarnOfOverRent()) return false;
    if (Showing().CheckRideEquipedInUIPartner(partnerUI()->nowData.selectPartnerId))
        return !UIPromptMessage::Refuse(isSaddled);
    const bool hasRoom = Showing().partnerShowingCount() < PartnerShowing::MaxShowingPartnerCount;
    return hasRoom || !UIPromptMessage::Refuse(isFull);
}

// Runs after settleVeto has agreed. The redraw brings the new count into the text of the command.
void UIPartnerPanel_Detail::settleChanged(bool isOn) {
    Showing().addPartnerShowCache(partnerUI()->nowData.selectPartnerId, isOn);
    onChangeSelectPartnerDataEvent();
}

void UIPartnerPanel_Detail::click_CommandBtn1() {
    constexpr std::int32_t saddled = 1900093;
    const UIPartnerData& data = partnerUI()->nowData;
    if (data.partnerType != PartnerType::Ride || WarnOfOverRent()) return;
    Showing().SetCacheRidePartner(data.selectPartnerId);
    // A saddled ride can't live in the village as well, so it moves out here; settleVeto keeps the
    // same rule from the other side.
    if (Showing().checkPartnerShowing(data.selectPartnerId))
        Showing().addPartnerShowCache(data.selectPartnerId, false);
    onChangeSelectPartnerDataEvent();
    UIPromptMessage::CenterMsg(saddled);
}

void UIPartnerPanel_Detail::click_CommandBtn2() {
    constexpr std::int32_t onFoot = 1900092;
    if (partnerUI()->nowData.partnerType != PartnerType::Ride) return;
    // Here 0 stands for no ride, unlike the -1 of the window's data. The rent isn't checked, so a
    // ride can be unsaddled after its time is over.
    Showing().SetCacheRidePartner(0);
    onChangeSelectPartnerDataEvent();
    UIPromptMessage::CenterMsg(onFoot);
}
