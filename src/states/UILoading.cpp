/*
 * Runs the loading window: its picture, bar and version, and the wait for the session's key. Other
 * code moves the bar through the static functions, which reach the window by `_instance`, set in
 * Created. UpdateProgress runs at each opening and then in every frame in which `_root` is shown;
 * it picks the text for the bar and counts the waiting time.
 */
#include "states/UILoading.h"

#include "account/overlay/SmoothProgress.h"
#include "account/overlay/UILoadingTip.h"
#include "account/sdk/BraskData.h"
#include "data/LangList.h"
#include "data/StringReader.h"
#include "engine/Frame.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "native/NCacheData.h"
#include "render/environment/SeasonsUpDateManager.h"
#include "session/SysPlugin.h"
#include "session/SysPluginNet.h"
#include "ui/UIManager.h"

COMPONENT(UILoading);

static const AtStart loadingProgress([] {
    SeasonsUpDateManager::LoadingProgress = &UILoading::GetNowProgress;
});

void UILoading::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _version, _tips, _progressText, _progressBar, _bg, _animatorIcon, _root);
    BIND_HANDLERS(bind, OpenHelp);
}

void UILoading::SetProgress(float rate, float smoothTime) {
    if (!_instance || _instance->_progressString.empty()) return;
    SetSmoothProgress(_instance->_progressBar, _instance->_progressText, _instance->_progressString, rate,
                      smoothTime);
}

float UILoading::GetNowProgress() {
    if (!_instance) return 0;
    return _instance->isShow() ? _instance->_progressBar->Value() : 1;
}

void UILoading::Reset() {
    if (!_instance) return;
    _instance->_login = false;
    // Without a text SetProgress does nothing. UpdateProgress picks a new one and puts the bar
    // back to 0.
    _instance->_progressString.clear();
    _instance->_loginTime = 0;
}

bool UILoading::Show(bool b, const Opening& open) {
    // Raised only on a real change, and before it: `isShow()` still gives the old state to whoever
    // listens.
    if (b != isShow()) ZOREvent::Raise(OnLoadingScreen{b});
    return UIBase::Show(b, open);
}

void UILoading::Created() {
    _instance = this;
    _version->SetText("");
    _tips->SetText("");
    _tips->object->Add<UILoadingTip>();
}

void UILoading::Enabled() {
    _initialVersion = false;
    const bool isFirst = ++_openCounter == 1;
    // Hidden until the picture has arrived. Update leaves UpdateProgress out meanwhile, so the
    // waiting time hardly grows.
    _root->SetActive(false);
    UIManager::LoadIcon(_bg, isFirst ? "Icon/img_loadingB" : "Icon/img_loadingA",
                        {this, [this] { _root->SetActive(true); }});
    _animatorIcon->SetActive(!isFirst);
    _login = false;
    UpdateProgress();
}

void UILoading::Update() {
    Frame::Hurry();
    if (!_initialVersion && SysPlugin::Sys_GetLanguage() != static_cast<std::int32_t>(LangList::Default)) {
        _initialVersion = true;
        _version->SetText(StringReader::GetVersion());
    }
    if (_root->IsShown()) UpdateProgress();
}

void UILoading::Disabled() {
    if (_bg) _bg->SetTexture(nullptr);
}

void UILoading::UpdateProgress() {
    constexpr std::int32_t connecting = 1900098, entering = 1900099;
    constexpr float loginTimeMax = 10;
    if (_login) return;
    if (NCacheData::HasKey("key")) {
        _login = true;
        _progressString = StringReader::GetString(entering);
        return SetProgress(0, 0);
    }
    if (_progressString.empty()) {
        _progressString = StringReader::GetString(connecting);
        SetProgress(0, 0);
    }
    // Reports the lost connection once: 9.99 s plus a frame of 0.02 s passes the limit and makes
    // the call, and the next frame returns here. A new opening doesn't clear the time; only Reset
    // does.
    if (_loginTime >= loginTimeMax) return;
    _loginTime += Clock::Delta();
    if (_loginTime >= loginTimeMax) SysPluginNet::OnRespDisconnect(-1);
}

void UILoading::OpenHelp() {
    BraskData::Instance().OpenTicketURL(TicketType::TICKET);
}
