#include "account/overlay/UIHintLoading.h"

#include <algorithm>
#include <sstream>
#include <utility>

#include "account/overlay/SmoothProgress.h"
#include "account/overlay/UIHintAnnouncement.h"
#include "account/overlay/UIHintMaintain.h"
#include "account/overlay/UIHintUpdate.h"
#include "account/overlay/UIHint_ExpiredAccount.h"
#include "account/overlay/UIHint_Login.h"
#include "account/overlay/UILoadingTip.h"
#include "account/sdk/BraskData.h"
#include "common/steps/StartEvent.h"
#include "common/steps/UpdateEvent.h"
#include "data/GameDataManager.h"
#include "data/LangList.h"
#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/system/Device.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "session/SysPlugin.h"
#include "ui/UIManager.h"

COMPONENT(UIHintLoading);

namespace {

Ref<UIHintLoading> _instance;
bool isLoading = false;
auto& waiting = *new std::vector<Callback<void()>>;  // for the overlay that is on its way

constexpr std::int32_t noticeTitle = 1810029, okButton = 1810023;

std::string TextOf(std::int32_t textId) {
    return StringReader::GetString(textId);
}

std::vector<std::pair<int, int>> NumberPairs(const std::string& text) {
    std::vector<std::pair<int, int>> pairs;
    std::istringstream numbers(text);
    for (int first = 0, second = 0; numbers >> first >> second;)
        pairs.emplace_back(first, second);
    return pairs;
}

}  // namespace

UIHintLoading* UIHintLoading::Instance() {
    return _instance;
}

void UIHintLoading::Load(Callback<void()> callback) {
    if (_instance) return callback();
    waiting.push_back(std::move(callback));
    if (std::exchange(isLoading, true)) return;
    Object* root = UIManager::Create().UIHintLoadingRoot();
    root->SetActive(true);
    LoadFileManager::LoadAndInstantiate<UIHintLoading>("UIHintLoading/UIHintLoading", root,
                                                       LoadFileManager::priorityNow)
        .Completed.Add(&HandleLoaded);
}

void UIHintLoading::HandleLoaded(UIHintLoading* made) {
    isLoading = false;
    for (const auto& callback : std::exchange(waiting, {}))
        callback();
    if (made) Log::Info("Load UIHintLoading Finish");
}

void UIHintLoading::TextData::Bind(Binder& bind) {
    BIND_FIELDS(bind, LocalizationID, HintDisconnectTitle, HintDisconnectContent, HintDisconnectButton);
}

void UIHintLoading::Bind(Binder& bind) {
    BIND_FIELDS(bind, _logo, _startBlack, _loadingRoot, _downloadText, _downloadProgress, _tipText, _help,
                _helpText, _version, _hint, _maintain, _update, _announcement, ExpiredAccount);
    BIND_FIELDS(bind, _languageSettingText, _textData);
    BIND_HANDLERS(bind, OpenTicket);
}

void UIHintLoading::Created() {
    _instance = this;
    for (Object* hidden : {_hint->object, _loadingRoot.Get(), _announcement->object, _update->object,
                           _maintain->object, ExpiredAccount->object, _startBlack.Get()})
        hidden->SetActive(false);
    SetProgressType(ProgressType::LoadGameData);
}

void UIHintLoading::Enabled() {
    StartRoutine(SetupText());
}

/// What stands around the bar comes from the tables.
Routine UIHintLoading::SetupText() {
    constexpr std::int32_t help = 1810843;
    const auto show = [this](bool shown) {
        _help->SetActive(shown);
        _helpText->SetOn(shown);
        _version->SetOn(shown);
    };
    show(false);
    co_await Until(&GameDataManager::IsLoaded);
    show(true);
    _helpText->SetText(TextOf(help));
    _version->SetText(StringReader::GetVersion());
}

void UIHintLoading::Start() {
    SetupLauguage();
    _tipText->SetText({});
    _tipText->object->Add<UILoadingTip>();
}

void UIHintLoading::Update() {
    if (!_loadingRoot->IsShownItself() && CheckLogoEnd()) _loadingRoot->SetActive(true);
}

void UIHintLoading::Destroyed() {
    if (!UIManager::instance()) return;
    StartEvent::Set(UIManager::instance()->object, [] {
        if (!_instance && !isLoading) UIManager::instance()->UIHintLoadingRoot()->SetActive(false);
    });
}

/// Finds the retry's texts for the player's language, or the device's when the player has chosen none.
void UIHintLoading::SetupLauguage() {
    SysPlugin::Sys_ReadLastLanguage();
    std::int32_t language = SysPlugin::Sys_GetLanguage();
    constexpr auto none = static_cast<std::int32_t>(LangList::Default);
    if (language == none) {
        const auto device = static_cast<std::int32_t>(Device::SystemLanguage());
        for (const auto& [from, to] : NumberPairs(_languageSettingText))
            if (from % 10000 == device) language = to;
    }
    for (std::size_t i = _textData.size(); i-- > 0;)
        if (_textData[i].LocalizationID == language) _textDataIndex = i;
}

// Logo and bar

void UIHintLoading::ShowLogo(bool show) {
    if (!_logo || _logo->object->IsShownItself() == show) return;
    _logo->object->SetActive(show);
    if (show) object->Get<ClipPlayer>()->Play("StartLogo");
}

bool UIHintLoading::CheckLogoEnd() const {
    return !_logo || !_logo->IsActive() || _logo->GetColor().a <= 0.01f;
}

void UIHintLoading::AddLogoEndAction(Callback<void()> action) {
    if (CheckLogoEnd()) return action();
    UpdateEvent::Set(object, [this, action = std::move(action)] {
        if (!CheckLogoEnd()) return;
        UpdateEvent::Set(object, nullptr);
        action();
    });
}

void UIHintLoading::SetProgressType(ProgressType type) {
    constexpr std::int32_t downloading = 1900097, loggingIn = 1900154;
    switch (type) {
        case ProgressType::Downloading:
            _progressText = TextOf(downloading);
            break;
        case ProgressType::LoginJUX:
            _progressText = TextOf(loggingIn);
            break;
        case ProgressType::LoadGameData:
            _progressText.clear();  // there are no texts yet
            break;
    }
    UpdateProgress(0);
    _tipText->SetOn(type == ProgressType::Downloading);
}

void UIHintLoading::UpdateProgress(float rate) {
    constexpr float glide = 0.3f;
    rate = std::min(rate, 1.0f);
    SetSmoothProgress(_downloadProgress, _downloadText, _progressText, rate,
                      rate == 0 || rate == 1 ? 0 : glide);
}

// Questions of the start

void UIHintLoading::SetupAnnouncement(std::string desc) {
    AddLogoEndAction({this, [this, desc] {
                          _announcement->object->SetActive(true);
                          _announcement->Setup(desc);
                      }});
}

void UIHintLoading::SetupMaintain(std::string desc, std::int64_t endTime, std::string fb) {
    AddLogoEndAction({this, [=, this] {
                          _maintain->object->SetActive(true);
                          _maintain->Setup(desc, endTime, fb);
                      }});
}

void UIHintLoading::SetupUpdateStore(std::string desc, std::string storeURL, bool force) {
    AddLogoEndAction({this, [=, this] {
                          _update->object->SetActive(true);
                          _update->Setup(desc, storeURL, force);
                      }});
}

bool UIHintLoading::CheckTextOK() const {
    return _textDataIndex < _textData.size();
}

void UIHintLoading::Ask(std::string title, std::string content, std::string button, Callback<void()> submit) {
    _hint->object->SetActive(true);
    _hint->Setup(std::move(title), std::move(content), std::move(button),
                 {this, [this, submit] {
                      // First: it may ask again.
                      _hint->object->SetActive(false);
                      submit();
                  }});
}

void UIHintLoading::SetupRetry(Callback<void()> submit) {
    if (!CheckTextOK()) return;
    AddLogoEndAction({this, [this, submit] {
                          const TextData& texts = _textData[_textDataIndex];
                          Ask(texts.HintDisconnectTitle, texts.HintDisconnectContent,
                              texts.HintDisconnectButton, submit);
                      }});
}

void UIHintLoading::SetupStorageError(int space) {
    constexpr std::int32_t tooLittle = 1811235;
    AddLogoEndAction({this, [this, space] {
                          _hint->object->SetActive(true);
                          _hint->Setup(TextOf(noticeTitle), StringReader::GetString(tooLittle, space),
                                       TextOf(okButton), &SysPlugin::Quit);
                      }});
}

void UIHintLoading::SetupDownload(std::int64_t size, Callback<void()> submit) {
    constexpr std::int32_t newContent = 1900094, download = 1811216;
    const double megabytes = static_cast<double>(size) / (1 << 20);
    Log::Info("SetupDownload AddLogoEndAction()");
    AddLogoEndAction({this, [=, this] {
                          Ask(TextOf(noticeTitle),
                              StringReader::GetString(newContent, fmt::format("{:.3f}", megabytes)),
                              TextOf(download), submit);
                      }});
}

// Questions about the account

void UIHintLoading::ShowExpiredLoginHint() {
    constexpr std::int32_t expired = 1811423;
    _hint->object->SetActive(true);
    _hint->Setup(TextOf(noticeTitle), TextOf(expired), TextOf(okButton),
                 {this, &UIHintLoading::ShowExpiredAccount});
}

void UIHintLoading::ShowExpiredAccount() {
    ExpiredAccount->object->SetActive(true);
    ExpiredAccount->UpdateExpiredUI();
    _hint->object->SetActive(false);
}

void UIHintLoading::ShowAccountBlockHint() {
    constexpr std::int32_t blocked = 1811420, whatNow = 1811425, other = 1811438, support = 1811192;
    ExpiredAccount->object->SetActive(false);
    _hint->object->SetActive(true);
    _hint->Setup_Ver2(TextOf(blocked), TextOf(whatNow), TextOf(other), TextOf(support),
                      {this, &UIHintLoading::ShowExpiredAccount}, {this, &UIHintLoading::OpenTicket});
}

void UIHintLoading::OpenTicket() {
    BraskData::Instance().OpenTicketURL(TicketType::TICKET);
}
