/*
 * Runs a forge window in which the player fills typed slots with stored items, submits them, waits
 * or pays to shorten the wait, and fetches the result. Requests go to DBSetManager under an
 * AnswerLock, and the answers return through SetStatus, _FinishTime and SetResult. The choice
 * itself lives in _materialPkeys, and UpdateMaterial redraws the slots from it. The kind being
 * listed is in _curListType, with 0 for none, and UpdateTalk decides from both whether the list or
 * the spoken line is seen while materials are chosen.
 */
#include "build/blocks/UIBlockMaker.h"

#include <algorithm>
#include <array>

#include "build/DBSetManager.h"
#include "build/blocks/BlockIcons.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ItemPrices.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "engine/motion/Animator.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/RenderRequests.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "farm/ProduceManager.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/items/PlayerStorage.h"
#include "render/Render3DModel.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIHint.h"
#include "ui/look/ClearList.h"

COMPONENT(UIBlockMaker);
COMPONENT(UIBlockMaker_Background);
COMPONENT(UIBlockMakerMaterial);

using Protocol::eCurrencyType;
using Protocol::eItemType;

static std::optional<Itemlist> ItemOf(std::int32_t key) {
    return GameDataManager::GetData<Itemlist>(key, Key::Any);
}
// Gives 0 for an unknown key, which AddMaterial then refuses.
static std::int32_t TypeOf(std::int32_t key) {
    const auto item = ItemOf(key);
    return item ? item->ResourceType : 0;
}

// A thing

void UIBlockMakerMaterial::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _name, _num, _focusMark, _BGs);
    BIND_HANDLERS(bind, Click);
}

void UIBlockMakerMaterial::SetType(std::int32_t type) {
    _type = type;
    // Types count from 1 and the backgrounds from 0, so type 2 switches on the second one and type
    // 0 switches all off.
    for (std::size_t i = 0; i < _BGs.size(); ++i)
        _BGs[i]->SetOn(static_cast<std::int32_t>(i) + 1 == type);
}

// Key 0 empties the slot. Focus and click handler are replaced in every case, so callers have to
// set them again after this call, as UpdateMaterial does.
void UIBlockMakerMaterial::Setup(std::int32_t itemKey, std::int32_t count, Callback<void()> onClick) {
    _Pkey = itemKey;
    const auto item = itemKey == 0 ? std::nullopt : ItemOf(itemKey);
    _icon->object->SetActive(item.has_value());
    _name->object->SetActive(item.has_value());
    _num->object->SetActive(item.has_value());
    SetFocus(false);
    SetOnClick(std::move(onClick));
    if (!item) return _icon->SetTexture(nullptr);
    SetupItemIcon(itemKey, *_icon);
    _name->SetText(StringReader::GetString(item->ItemName));
    _num->SetText(std::to_string(count));
}

// The window

void UIBlockMaker::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _animator, _materials, _listItem, _list, _listRoot, _nothing, _randomMaterial,
                _talkRoot, _submit, _costCoin, _makeingTime, _boostCash, _talkText, _resultText, _rawImage,
                _resultIcon);
    BIND_HANDLERS(bind, AddRandomMaterial, BtnClick_Submit, BtnClick_Boost, BtnClick_GetResult,
                  BtnClick_CloseResult);
}

void UIBlockMaker::Init() {
    _instance = this;
    // Gives out the slots in order of type: with limits of 2, 1 and 2 they become 1, 1, 2, 3, 3.
    // Limits that add up to more than there are slots are cut off at the last slot.
    std::size_t slot = 0;
    for (std::int32_t type = 1; type <= 3; ++type)
        for (std::int32_t i = 0; i < GetMaxCountByType(type) && slot < _materials.size(); ++i)
            _materials[slot++]->SetType(type);
    _listRoot->SetActive(false);
}

void UIBlockMaker::RegisterEvent() {
    UpdateList(0);
    CreateRenderTexture();
    UpdateStatus();
    // Asks again when the game is ready, since the state shown until then may be out of date.
    Listen<OnReadyGame>(&UIBlockMaker::UpdateStatus);
}

void UIBlockMaker::UnregisterEvent() {
    // The choice is cleared before UpdateList, which redraws the slots and so leaves them empty
    // for the next opening.
    RemoveAllMaterial();
    UpdateList(0);
    ReleaseRenderTexture();
    UIManager::CloseUI<UIBlockMaker_Background>();
}

/// Nothing is seen until the library has told what it is at.
void UIBlockMaker::UpdateStatus() {
    _animator->object->SetActive(false);
    DBSetManager::Q_QueryForge::Do(DBSetManager::_instance());
    // Ended by A_QueryForgeCS, whose SetStatus also shows the animated part again.
    AnswerLock<DBSetManager::Q_QueryForge>::Begin();
}

void UIBlockMaker::SetStatus(Status status, bool smooth) {
    // Indexed by the value of the status, so the order of these names has to follow that of
    // Status.
    constexpr std::array names{"PrepareMaterial", "UIblockMaker", "BlockMaking", "BlockMakingFinish",
                               "BlockFinish"};
    // The starting status has an animation of its own but is kept as BlockMaking, so that Update
    // counts down during it. The animation below still uses the status that was asked for.
    _status = status == Status::UIblockMaker ? Status::BlockMaking : status;
    _animator->object->SetActive(true);
    const char* state = names[static_cast<std::size_t>(status)];
    smooth ? _animator->CrossFade(state, 0.1f) : _animator->Play(state);
    UpdateRenderTexture();
    // Preparing begins with an empty choice and a closed list, even after a finished forging.
    if (_status == Status::PrepareMaterial) {
        RemoveAllMaterial();
        UpdateList(0);
    }
    _randomMaterial->SetActive(_status == Status::PrepareMaterial);
    UpdateTalk();
}

std::uint64_t UIBlockMaker::TimeLeft() {
    // The finish time is in seconds and the result in milliseconds. Both values are unsigned, so
    // they are compared before subtracting: an end of 10 s with the clock at 9400 ms leaves 600,
    // and a passed end gives 0 instead of wrapping round to a huge number.
    const std::uint64_t now = TimeComponent::GetServerTime(), end = _FinishTime * 1000;
    return end > now ? end - now : 0;
}

void UIBlockMaker::Update() {
    if (_status != Status::BlockMaking) return;
    // The switch to the finished state is made on the client's side, without another query. It
    // happens once, because SetStatus moves the status away from BlockMaking.
    if (TimeComponent::GetServerTime() > _FinishTime * 1000) {
        Log::Info("SetStatus(Status.BlockFinish, true); {}", _FinishTime);
        return SetStatus(Status::BlockMakingFinish, true);
    }
    _makeingTime->SetText(StringReader::GetCountDownTimeMilliseconds(TimeLeft()));
    // The price is worked out anew each frame from the time that is left.
    _boostCash->SetText(
        std::to_string(ProduceManager::GetSpeedUpCost(ProduceManager::eSpeedUpType::Forge, TimeLeft())));
}

void UIBlockMaker::SetResult(std::int32_t itemKey, std::int32_t count) {
    constexpr std::int32_t thingAndCount = 1811080;
    const auto item = ItemOf(itemKey);
    // For an unknown item the result page keeps its former icon and text.
    if (!item) return;
    SetupItemIcon(itemKey, *_resultIcon);
    _resultText->SetText(
        StringReader::GetString(thingAndCount, StringReader::GetString(item->ItemName), count));
}

// Who stands there

void UIBlockMaker::CreateRenderTexture() {
    // The texture is made once and used again at later openings; ReleaseRenderTexture only cancels
    // the model that is drawn into it.
    if (!_renderTexture) _renderTexture = Render3DModel::MakeTexture(*_rawImage);
    ZOREvent::Raise(RequestRender3DModel{_modelPath, _renderTexture, {0, 0, 0}});
}

void UIBlockMaker::ReleaseRenderTexture() {
    ZOREvent::Raise(RequestCancelRender3DModel{});
}

void UIBlockMaker::UpdateRenderTexture() {
    constexpr std::int32_t stands = 101, works = 201;
    // The figure works only during the forging and stands in every other status.
    SetActorAnimator(_status == Status::BlockMaking ? works : stands);
}

void UIBlockMaker::SetActorAnimator(std::int32_t motionKey) {
    if (const auto motion = GameDataManager::GetData<MotionList>(motionKey, Key::Row))
        ZOREvent::Raise(RequestRenderModelPlayAnimator{_modelPath, motion->Motion._String()});
}

void UIBlockMaker::UpdateTalk() {
    constexpr std::int32_t choose = 1811064, working = 1811066, ready = 1811067;
    const bool isPreparing = _status == Status::PrepareMaterial, isListOpen = _curListType != 0;
    // While materials are chosen, the list and the spoken line take turns: the list is seen when a
    // kind is open and slots are still free, the line when no kind is open or all slots are full.
    // Afterwards the line stays until the result page.
    _listRoot->SetActive(isPreparing && isListOpen && !IsFull());
    _talkRoot->SetActive(isPreparing ? !isListOpen || IsFull() : _status != Status::BlockFinish);
    if (_status == Status::BlockMaking) _talkText->SetText(StringReader::GetString(working));
    if (_status == Status::BlockMakingFinish) _talkText->SetText(StringReader::GetString(ready));
    if (!isPreparing) return;
    std::int32_t points = 0;
    for (const std::int32_t key : _materialPkeys)
        if (const auto item = ItemOf(key)) points += item->ResourcePoint;
    if (!isListOpen)
        _talkText->SetText(StringReader::GetString(choose));
    else if (IsFull())
        _talkText->SetText(GetPointText(points));
}

/// One of the remarks for the highest step that these points reach.
std::string UIBlockMaker::GetPointText(std::int32_t points) {
    std::optional<ForgeTip> reached;
    GameDataManager::LoopTable_Break<ForgeTip>([&](const ForgeTip& tip) {
        if (tip.ResourcePoint > points) return true;
        reached = tip;
        return false;
    });
    const auto remarks = reached ? reached->LanguageId.GetArray<std::int32_t>() : std::nullopt;
    if (!remarks || remarks->empty()) return "";
    return StringReader::GetString(Random::Entry(*remarks));
}

// What goes in

std::int32_t UIBlockMaker::GetMaxCountByType(std::int32_t type) {
    constexpr std::int32_t ofFirstType = 109;
    // The limits lie in three neighbouring variables, 109 to 111 for types 1 to 3. Any other type
    // has a limit of 0.
    return type >= 1 && type <= 3 ? GameDataManager::GetVariableInteger(ofFirstType + type - 1, 0) : 0;
}

std::int32_t UIBlockMaker::CountOfType(std::int32_t type) const {
    return static_cast<std::int32_t>(
        std::ranges::count_if(_materialPkeys, [&](std::int32_t key) { return TypeOf(key) == type; }));
}

/// The first that is empty.
UIBlockMakerMaterial* UIBlockMaker::GetMaterialSlotByType(std::int32_t type) const {
    for (const auto& slot : _materials)
        if (slot->_Type() == type && slot->GetPKey() == 0) return slot;
    return nullptr;
}

void UIBlockMaker::UpdateList(std::int32_t type) {
    // The entries are rebuilt only when the kind changes, but the slots are redrawn on every call.
    // Callers use this to refresh the slots by passing the current type.
    if (type != _curListType) {
        _curListType = type;
        Object* content = _list->Content()->object;
        // The sample entry is spared, because the new entries are cloned from it.
        ClearList(*content, {_listItem->object});
        const auto items = type == 0 ? std::vector<ItemData>()
                                     : PlayerData::Of<PlayerItems>().GetStorageItems(eItemType::Warehouse, 0);
        bool hasAny = false;
        for (const ItemData& item : items) {
            if (TypeOf(item.PKeyItem) != type) continue;
            hasAny = true;
            Object* entry = _listItem->object->Clone(content);
            entry->SetActive(true);
            auto* material = entry->Get<UIBlockMakerMaterial>();
            material->SetType(type);
            // The key is copied into the handler, since the stored items are a local list that is
            // gone when the tap comes.
            material->Setup(item.PKeyItem, item.Num, {this, [this, key = item.PKeyItem] {
                                                          AddMaterial(key);
                                                          UpdateMaterial();
                                                      }});
        }
        _nothing->SetActive(!hasAny);
    }
    UpdateMaterial();
}

void UIBlockMaker::UpdateMaterial() {
    // All slots are emptied first, because GetMaterialSlotByType looks for one with key 0;
    // leftovers would take the place of the current choice.
    for (const auto& slot : _materials)
        slot->Setup(0, 0, {});
    std::int32_t cost = 0;
    for (const std::int32_t key : _materialPkeys) {
        const auto item = ItemOf(key);
        UIBlockMakerMaterial* slot = item ? GetMaterialSlotByType(item->ResourceType) : nullptr;
        // A material without a fitting free slot isn't drawn, and its price isn't counted either.
        if (!slot) continue;
        slot->Setup(key, 1, {});
        cost += BuyItemUtility::GetItemBuyPrice(*item, eCurrencyType::Coin);
    }
    // Handlers and focus come in a second pass, since Setup has just cleared them and a slot's
    // handler depends on whether it was filled. A filled slot gives its material back, and an
    // empty one opens the list of its kind.
    for (const auto& slot : _materials) {
        if (const std::int32_t key = slot->GetPKey())
            slot->SetOnClick({this, [this, key] { RemoveMaterial(key); }});
        else
            slot->SetOnClick({this, [this, type = slot->_Type()] {
                                  UpdateList(type);
                                  UpdateTalk();
                              }});
        slot->SetFocus(slot->_Type() == _curListType && !IsFull());
    }
    _submit->SetUsable(IsFull());
    _costCoin->SetText(std::to_string(cost));
}

void UIBlockMaker::AddMaterial(std::int32_t key) {
    const std::int32_t type = TypeOf(key);
    if (type == 0) return;
    // The same item may be chosen several times, but not more often than it is owned: with 3 in
    // storage, a fourth is refused. The limit of its type applies as well.
    const auto copies = std::ranges::count(_materialPkeys, key);
    if (copies >= PlayerData::Of<PlayerItems>().GetSingleStorageItem(key).Num ||
        CountOfType(type) >= GetMaxCountByType(type))
        return;
    // Inserting before the first material of a higher type keeps the choice sorted by type: with
    // types 1, 1, 3, a new 2 goes before the 3.
    const auto after =
        std::ranges::find_if(_materialPkeys, [&](std::int32_t other) { return TypeOf(other) > type; });
    _materialPkeys.insert(after, key);
    // Once all is full, FocusNext only refreshes the list and doesn't touch the spoken line, so it
    // is updated here.
    if (IsFull()) UpdateTalk();
    FocusNext();
}

void UIBlockMaker::RemoveMaterial(std::int32_t key) {
    // Takes out a single copy; others with the same key stay.
    const auto found = std::ranges::find(_materialPkeys, key);
    if (found != _materialPkeys.end()) _materialPkeys.erase(found);
    UpdateTalk();
    FocusNext();
}

// Doesn't redraw the slots, so its callers follow it with UpdateList(0).
void UIBlockMaker::RemoveAllMaterial() {
    _materialPkeys.clear();
    UpdateTalk();
}

/// Lists the next kind of which there isn't enough.
void UIBlockMaker::FocusNext() {
    const std::int32_t first = std::max(_curListType, 1);
    for (std::int32_t i = 0; i < 3 && !IsFull(); ++i) {
        // Starts at the current kind and goes round: from type 3 the order is 3, 1, 2. With no
        // kind open it starts at 1.
        const std::int32_t type = (first - 1 + i) % 3 + 1;
        if (CountOfType(type) >= GetMaxCountByType(type)) continue;
        UpdateList(type);
        return UpdateTalk();
    }
    // Reached when nothing more is needed; the kind stays and the slots are redrawn.
    UpdateList(_curListType);
}

void UIBlockMaker::AddRandomMaterial() {
    // A full choice is thrown away and drawn anew, while a partial one is kept and only filled up.
    if (IsFull()) _materialPkeys.clear();
    std::vector<ItemData> pool = PlayerData::Of<PlayerItems>().GetStorageItems(eItemType::Warehouse, 0);
    const auto takeOne = [&](std::int32_t key) {
        const auto stack = std::ranges::find(pool, key, &ItemData::PKeyItem);
        if (stack == pool.end()) return;
        if (stack->Num < 2)
            pool.erase(stack);
        else
            --stack->Num;
    };
    // What is already chosen is taken out of the copied stock first, so the draw can't use the
    // same piece twice.
    for (const std::int32_t key : _materialPkeys)
        takeOne(key);
    // The counter runs on its own, so the loop ends even if AddMaterial refuses a key. When a kind
    // has run out, its slots stay empty and the next kind is tried.
    for (std::int32_t type = 1; type <= 3; ++type)
        for (std::int32_t have = CountOfType(type); have < GetMaxCountByType(type); ++have) {
            Materials candidates;
            // Each stack is entered once whatever its size, so 50 of one item make one candidate,
            // just like a single piece.
            for (const ItemData& stack : pool)
                if (TypeOf(stack.PKeyItem) == type) candidates.push_back(stack.PKeyItem);
            if (candidates.empty()) break;
            const std::int32_t key = Random::Entry(candidates);
            takeOne(key);
            AddMaterial(key);
        }
}

// Buttons

void UIBlockMaker::BtnClick_Submit() {
    DBSetManager::DoForgeData forge;
    // The request holds a fixed number of items, so an incomplete choice is never sent. The keys
    // go out sorted by type, as AddMaterial keeps them.
    if (_materialPkeys.size() != forge.items.size()) return;
    std::ranges::copy(_materialPkeys, forge.items.begin());
    DBSetManager::Q_DoForge::Do(DBSetManager::_instance(), forge);
    AnswerLock<DBSetManager::Q_DoForge>::Begin();
}

void UIBlockMaker::BtnClick_Boost() {
    constexpr std::int32_t title = 1880034, question = 1811131, diamonds = 38;
    // The price is fixed at the tap and shown in the box, though time runs on while the box is
    // open. The request itself carries no price.
    const std::uint32_t price =
        ProduceManager::GetSpeedUpCost(ProduceManager::eSpeedUpType::Forge, TimeLeft());
    if (!PlayerData::Of<PlayerMoney>().HasEnoughCurrency(eCurrencyType::Cash, price))
        return UIHint::ShowNotEnoughCash();
    // Runs only when the player agrees, so nothing is sent and no lock begins before that.
    const auto hurry = [](UIConfirmBoxPage& page) {
        page.closePage();
        DBSetManager::Q_ForgeSpeed::Do(DBSetManager::_instance());
        AnswerLock<DBSetManager::Q_ForgeSpeed>::Begin();
    };
    UIConfirmBox::Show_CheckBuyItemsByDiamond(title, question,
                                              {ConfirmBoxUI::IconItemData::Create_Addressable(diamonds)},
                                              price, true, {this, hurry});
}

void UIBlockMaker::BtnClick_GetResult() {
    DBSetManager::Q_GetForge::Do(DBSetManager::_instance());
    // Ended by A_GetForgeCS, which on success shows the result page and fills it.
    AnswerLock<DBSetManager::Q_GetForge>::Begin();
}
