// Seeds for watching an advert.

#include "buying/BuyItemUtility.h"
#include "buying/adverts/AdMobManager.h"
#include "data/rows/ProductionRows.h"
#include "farm/plots/FarmlandData.h"
#include "farm/tools/FarmToolPageItem.h"
#include "farm/tools/UIFarmTool.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"

// Shows one seed item with two ways to get it. The advert's button gets the views left and the
// most allowed: with a most of 5 and a used of 2 these are 3 and 5.
void SeedPageItem::OfferAdvert(const FarmProductList& crop) {
    constexpr std::int32_t title = 1620005, question = 1800339, watch = 1800350, left = 1800113;
    const auto& adverts = PlayerData::Of<PlayerAds>();
    const std::int32_t most = adverts.GetAdMobMaxCount(eAdType::SeedSupply);
    const auto used = static_cast<std::int32_t>(adverts.GetAdMobData(eAdType::SeedSupply)->UseCount);
    const auto seeds = BuyItemUtility::GetCheckBuyItemResult(crop.GrowItem, 1);
    const auto watchOne = [wanted = crop.Pkey](UIConfirmBoxPage& page) {
        page.closePage();
        // The wanted crop must be noted before the advert starts, because AskForSeeds takes no
        // argument and finds it only there.
        PlayerData::Of<FarmlandData>().PKeyPlant = wanted;
        AdMobManager::Instance().ShowRewardedAd(eAdType::SeedSupply);
    };
    // Buys with the same result that gave the button its price, then goes on to HandleBought like
    // a direct purchase.
    const auto buy = [=, this](UIConfirmBoxPage& page) {
        page.closePage();
        BuyItemUtility::BuyShopItems(true, seeds, false, {this, &SeedPageItem::HandleBought});
    };
    using namespace ConfirmBoxUI;
    UIConfirmBox::Show_Text_TextItems_IconBtnAndAdBtn(
        title, question, {IconItemData::Create_Item(crop.GrowItem, "1")},
        BtnData_WatchAD::Create(watch, Mes(left, most - used, most), {this, watchOne}),
        BtnData_IconText::Create_CostDiamond(true, static_cast<std::uint32_t>(seeds->totalCashPrice()),
                                             {this, buy}));
}

namespace {

void AskForSeeds() {
    // Reading the key also sets it back to 0, so a noted crop goes into one request only.
    ZORProtocol::Request_Q_ADBuySeed(std::exchange(PlayerData::Of<FarmlandData>().PKeyPlant, 0));
}
// Ties the request to this kind of advert; nothing in the box calls AskForSeeds directly.
const AdReward seeds(eAdType::SeedSupply, &AskForSeeds);

// A failed answer leaves the pages alone. On success they are redrawn if the bar is still open.
void Response_A_ADBUYSeed(Protocol::eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    if (UIFarmTool* bar = UIFarmTool::Instance()) bar->UpdateAllPage();
}
const RegProtocol handler(Protocol::Outer::Shop::ePacketId::A_ADBUYSeed, &Response_A_ADBUYSeed);

}  // namespace
