/*
 * Shows what a land costs and gives, and orders it or its next level. Setup stores the row, draws
 * it from the status that DBSetManager works out, and decides whether the button can be used;
 * ShowValues adds the gains. BtnClick_Summit sends one and the same order for getting and for
 * upgrading, and _order keeps a second one back until the first has ended.
 */
#include "build/blocks/oldeditor/UIDomainBlockUpgrade.h"

#include <fmt/format.h>

#include "build/DBSetManager.h"
#include "build/blocks/BlockIcons.h"
#include "build/blocks/oldeditor/UIDomainblockSetC.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/IconManager.h"

COMPONENT(UIDomainBlockUpgrade);

void UIDomainBlockUpgrade::Bind(Binder& bind) {
    BIND_FIELDS(bind, _textTitle, _textSummit, _textDesc, _textCoin, _textEXP, _textBuildRate1,
                _textBuildRate2, _textProduce1, _textProduce2, _textVariety1, _textVariety2, _buttonSummit,
                _image, _imageSize, _imageShardIcon, _imageStars, _sliderEXP, _objEXPFull, _submitType1,
                _submitType2);
    BIND_HANDLERS(bind, BtnClick_Summit, Hide);
}

void UIDomainBlockUpgrade::Created() {
    // Setup may turn the cost red, so the colour it came with is kept to go back to.
    _textCoinColor = _textCoin->GetColor();
}

void UIDomainBlockUpgrade::Setup(const DomainBlockList& row) {
    if (row.Pkey == 0) return;
    // Ends an order that is still waiting, so the button works for the row shown now. This comes
    // after the check for an empty row, which changes nothing.
    _order.End();
    _data = row;
    object->SetActive(true);
    constexpr std::int32_t upgrade = 800114, get = 800115;
    const auto status = DBSetManager::CheckDomainBlockStatus(row);
    _textTitle->SetText(StringReader::GetString(row.DomainName));
    _textDesc->SetText(StringReader::GetString(row.DomainDes));
    IconManager::GetRawImageIcon(_image, row.DomainIcon2._String());
    IconManager::GetRawImageIcon(_imageSize, row.SizeIcon._String());
    if (status.shardPkey != 0) SetupItemIcon(status.shardPkey, *_imageShardIcon);
    _textSummit->SetText(StringReader::GetString(status.own ? upgrade : get));
    for (std::size_t star = 0; star < _imageStars.size(); ++star)
        _imageStars[star]->SetActive(row.DomainLevel > static_cast<std::int32_t>(star));

    // Having exactly the price is enough: 100 of 100 can be paid.
    const bool isHighest = row.NextLevel == 0, canPay = status.myItemCount >= status.nextItemCount;
    _sliderEXP->object->Parent()->SetActive(!isHighest);
    _objEXPFull->SetActive(!isHighest && status.HasShards());
    _sliderEXP->SetValueQuietly(status.ShardShare());
    _textEXP->SetText(fmt::format("{}/{}", status.myShardCount, status.nextShardCount));
    _textCoin->SetText(std::to_string(status.nextItemCount));
    _textCoin->SetColor(canPay ? _textCoinColor : Color(1, 0, 0, 1));
    _buttonSummit->object->SetActive(!isHighest);
    // Shards and payment are both needed; the red cost alone tells only of the payment.
    _buttonSummit->SetUsable(status.HasShards() && canPay);
    // A cost above 0 shows the first form of the button, a cost of 0 the second.
    _submitType1->SetActive(status.nextItemCount > 0);
    _submitType2->SetActive(status.nextItemCount == 0);
    ShowValues(status.own);
}

void UIDomainBlockUpgrade::ShowValues(bool own) {
    // Land that isn't owned shows its plain values, without a gain. For owned land with Space 20
    // and 26 at the next level, the gain reads +6.
    const auto next = own && _data.NextLevel != 0
                          ? GameDataManager::GetData<DomainBlockList>(_data.NextLevel, Key::Full)
                          : std::nullopt;
    // The column is passed as a pointer to a member, so both rows are read from the same field.
    const auto show = [&](Text& value, Text& gain, std::int32_t DomainBlockList::*column) {
        value.SetText(std::to_string(_data.*column));
        gain.object->SetActive(next.has_value());
        if (next) gain.SetText(fmt::format("+{}", (*next).*column - _data.*column));
    };
    show(*_textBuildRate1, *_textBuildRate2, &DomainBlockList::Space);
    show(*_textProduce1, *_textProduce2, &DomainBlockList::Produce);
    show(*_textVariety1, *_textVariety2, &DomainBlockList::Variety);
}

/// A second tap before the answer would pay for the next level, too.
void UIDomainBlockUpgrade::BtnClick_Summit() {
    UIDomainblockSetC* editor = UIDomainblockSetC::Instance();
    // The editor is checked first: without one, no order is begun that nothing would answer.
    if (editor && _order.Begin()) UIDomainblockSetC::BuyOrUpgrade::Do(editor, _data.Pkey);
}
