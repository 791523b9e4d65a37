/*
 * Adds questions, costs and the windows for unlocking to the gallery. Samples whose look depends
 * on what the player owns call FillStorage first, which puts the same items, money and level in
 * place each time. Things makes rows of icons of any length, and Buy answers the buttons of a
 * page. The handlers here only put up messages; the last entries open their windows directly.
 */
#include <array>

#include "data/GameDataManager.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/unlock/UIConsume.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/confirm/UIUnlockConfirm.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/UITreasureBoxTips.h"
#include "ui/widgets/UIConsumeItem.h"

using namespace ConfirmBoxUI;

namespace {

constexpr const char* group = "Questions";
constexpr std::int32_t wheatSeed = 15001001, carrotSeed = 15001002, giftBox = 15005002, oldCatfish = 15002048;

/// A few things that the player has, so that costs look like something.
void FillStorage() {
    PlayerData::Of<PlayerItems>().SetStorageSize(Protocol::eItemType::Warehouse, 50);
    // Clearing first leaves just the two kinds of seed below in the warehouse, whatever was there
    // before.
    PlayerData::Of<PlayerItems>().ClearStorageItems(Protocol::eItemType::Warehouse);
    PlayerData::Of<PlayerItems>().SetStorageItems(Protocol::eItemType::Warehouse,
                                                  {{wheatSeed, 12}, {carrotSeed, 3}});
    // Chosen so that some costs can be met and others can't: the 120 coins in ShowAdvert are
    // covered by these 250, the 1200 of "Missing money" aren't.
    PlayerData::Of<PlayerMoney>().currency.Cash = 80;
    PlayerData::Of<PlayerMoney>().currency.Coin = 250;
    PlayerData::Of<PlayerProfile>().data.Level = 8;
}

// Gets the page whose button was clicked, since several may lie on one another, and closes just
// that one.
void Buy(UIConfirmBoxPage& page) {
    page.closePage();
    UIPromptMessage::StackMsg("Bought!");
}

// Repeats the five kinds in their order until there are count of them: 12 gives all five twice and
// then the first two again, 0 gives an empty list.
std::vector<IconItemData> Things(std::size_t count) {
    // The array takes its type from these values, so all of them have to be IconItemData,
    // whichever function makes them.
    const std::array kinds{
        IconItemData::CreateItem(ResData::NewItem(wheatSeed, 12, false), ""),
        IconItemData::Create("Icon/gift_box", "<color=red>3</color>", TipData::Create_Reward(1)),
        IconItemData::Create("Icon/wheat", "",
                             TipData::Create_TextOnly("Wheat", "Grows on any field that gets some sun.")),
        IconItemData::Create_CostItem(carrotSeed, 5), IconItemData::Create_CostDiamond(50)};
    std::vector<IconItemData> things;
    while (things.size() < count)
        things.push_back(kinds[things.size() % kinds.size()]);
    return things;
}

void ShowYesNo() {
    UIConfirmBox::Show_YesNo(
        "Sell the harvest?", "Ten baskets of wheat bring <color=gold>250</color> coins.",
        +[] { UIPromptMessage::StackMsg("Sold!"); });
}

void ShowStack() {
    // None of the three calls waits for an answer, so the order of the calls is the order in which
    // the boxes are piled up.
    ShowYesNo();
    UIConfirmBox::Show_Text_Items("Twelve things", Things(12));
    UIConfirmBox::Show_Yes({}, "This one came last and lies on top of the others.");
}

void ShowDiamonds() {
    // The box compares costs with what the player has, so the storage is filled before it is
    // opened.
    FillStorage();
    UIConfirmBox::Show_CheckBuyItemsByDiamond("Not enough seeds", "Shall the missing ones be bought?",
                                              Things(4), 50, true, &Buy);
}

void ShowAdvert() {
    FillStorage();
    UIConfirmBox::Show_Text_TextItems_IconBtnAndAdBtn(
        "A gift from the caravan", "Take it now, or watch a short film and take it for nothing.", Things(5),
        BtnData_WatchAD::Create("Watch an advert", "2 left today", &Buy),
        BtnData_IconText::Create_CostCoin(120, &Buy));
}

void ShowCosts() {
    FillStorage();
    UIConfirmBox::Show_CostItems(Things(6), 1800047);
}

/// What an action lacks: it can be bought, or not yet, or is money.
template <std::int32_t item, std::int32_t count>
void ShowMissing() {
    // Item and count are template arguments, so that each pair gives a function without
    // parameters, as Gallery::Add wants it.
    FillStorage();
    CheckItemCostUtility::Check(
        item, count, true, true, +[] { UIPromptMessage::StackMsg("Built!"); });
}

/// Costs as windows show them.
class SampleCosts : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, costs); }

protected:
    void Start() override {
        FillStorage();
        // Shows costs that are met beside others that aren't: the 12 wheat seeds are just covered
        // by the 12 in the warehouse, while 5 carrot seeds are more than the 3 there.
        constexpr std::array<ItemCount, 6> things{{{wheatSeed, 12},
                                                   {carrotSeed, 5},
                                                   {Reward::COIN_ITEM_PKEY, 1'250'000},
                                                   {Reward::DIAMOND_ITEM_PKEY, 20},
                                                   {wheatSeed, 12},
                                                   {carrotSeed, 5}}};
        // Goes by the number of widgets, so a file may have fewer than six. More would read past
        // the end of things.
        for (std::size_t i = 0; i < costs.size(); ++i)
            costs[i]->DisplayItem(things[i]);
    }

private:
    std::vector<Ref<UIConsumeItem>> costs;
};
COMPONENT(SampleCosts);

void ShowUnlock(std::int32_t pkey) {
    FillStorage();
    // value() insists on a row, so the entries below have to name keys that the table holds.
    const auto step = GameDataManager::GetData<UnlockResourseList>(pkey, Key::Full).value();
    UIManager::OpenUI<UIUnlockConfirm>(
        step, Mes(step.UnlockTips, 50, 60).str, Mes(1810133).str,
        +[] { UIPromptMessage::StackMsg("Built!"); });
}

const AtStart questionWindows([] {
    Gallery::Add(group, "Yes or no", &ShowYesNo);
    Gallery::Add(group, "One on another", &ShowStack);
    Gallery::Add(group, "Costs", &ShowCosts);
    Gallery::Add(group, "For diamonds", &ShowDiamonds);
    Gallery::Add(group, "For an advert", &ShowAdvert);
    // After FillStorage these three lack 12 - 3 = 9 carrot seeds, both catfish, and 1200 - 250 =
    // 950 coins.
    Gallery::Add(group, "What is missing", &ShowMissing<carrotSeed, 12>);
    Gallery::Add(group, "Missing for long", &ShowMissing<oldCatfish, 2>);
    Gallery::Add(group, "Missing money", &ShowMissing<Reward::COIN_ITEM_PKEY, 1200>);
    Gallery::Add(group, "Costs in windows", [] { Gallery::ShowFile("gallery/CostItems"); });
    Gallery::Add(group, "Unlock", [] { ShowUnlock(39000200); });
    // This entry and the next don't fill the storage, so they show what the player has at that
    // moment.
    Gallery::Add(group, "Pay to unlock", [] { UIManager::OpenUI<UIConsume>(39000200); });
    Gallery::Add(group, "Pay for a larger warehouse", [] { UIManager::OpenUI<UIConsume2New>(39000200); });
    Gallery::Add(group, "Unlock later", [] { ShowUnlock(39000201); });
    Gallery::Add(group, "Treasure box", [] { UIManager::OpenUI<UITreasureBoxTips>(giftBox); });
});

}  // namespace
