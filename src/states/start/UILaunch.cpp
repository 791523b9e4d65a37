/*
 * Connects to the login server as soon as the window opens, using the same hidden controls that a
 * developer would use. The address travels through the text fields: OnValueChange writes the
 * chosen server into them, and LoginConnect reads them back. Init therefore has to pick the server
 * before it connects. Only the custom row lets its fields be edited and remembers what was typed.
 */
#include "states/start/UILaunch.h"

#include <algorithm>
#include <array>

#include "data/StringReader.h"
#include "engine/sound/Video.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "engine/system/ciphers/ProtectedStore.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "native/NCacheData.h"
#include "session/SysPlugin.h"
#include "session/SysPluginNet.h"

COMPONENT(UILaunch);

namespace {

constexpr const char* _customServerName = "手動";
constexpr const char* _defaultServerName = "正式";
constexpr const char* customIP = "UILaunch.customIP";
constexpr const char* customPort = "UILaunch.customPort";

}  // namespace

std::span<const UILaunch::ServerData> UILaunch::_serverDatas() {
    // Built on the first call and kept until the program ends, so the returned span stays valid. A
    // row's position is its entry in the dropdown and the number stored as ServerSelection, so
    // moving rows changes what a number means.
    static const std::array<ServerData, 15> servers{{
        {"開發", "dev.meadow.example", "9339"},
        {_customServerName, "127.0.0.1", "9339"},
        {"每日版本", "nightly.meadow.example", "9339"},
        {"營運版本", "operations.meadow.example", "9339"},
        {_defaultServerName, "login.meadow.example", "9339"},
        {"外部測試", "test.meadow.example", "9339"},
        {"企劃", "planning.meadow.example", "9339"},
        {"開發者一", "developer1.meadow.example", "9339"},
        {"開發者二", "developer2.meadow.example", "9339"},
        {"開發者三", "developer3.meadow.example", "9339"},
        {"開發者四", "developer4.meadow.example", "9339"},
        {"開發者五", "developer5.meadow.example", "9339"},
        {"開發者六", "developer6.meadow.example", "9339"},
        {"品管", "quality.meadow.example", "9339"},
        {"專案管理", "projects.meadow.example", "9339"},
    }};
    return servers;
}

int UILaunch::_defaultServerIndex() {
    const auto servers = _serverDatas();
    // Found by name, so the row may move; as the table stands the result is 4.
    const auto found = std::find_if(servers.begin(), servers.end(), [](const ServerData& server) {
        return server.Name == _defaultServerName;
    });
    return found == servers.end() ? 0 : static_cast<int>(found - servers.begin());
}

void UILaunch::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, videoPlayer, videoRender, startBtn, ipInput, portInput, userIDInput, ServerList,
                VersionText);
    BIND_HANDLERS(bind, OnValueChange, LoginConnect, DebugLoginSaveData);
}

void UILaunch::Init() {
    videoRender->SetOn(false);
    // Kept as it was when the window opened; DebugLoginSaveData compares the typed account with
    // it.
    juxID = Settings::GetText("juxID");
    userIDInput->SetValue(juxID);
    VersionText->SetText(StringReader::GetVersion());

    std::vector<std::string> names;
    for (const ServerData& server : _serverDatas())
        names.push_back(server.Name);
    ServerList->SetEntries(std::move(names));
    for (const Component* control : {static_cast<Component*>(ipInput), static_cast<Component*>(portInput),
                                     static_cast<Component*>(ServerList)})
        control->object->SetActive(false);
    ServerList->SetValueQuietly(_defaultServerIndex());
    // Called directly after the quiet set, because LoginConnect below depends on the fields being
    // filled.
    OnValueChange(_defaultServerIndex());
    startBtn->SetUsable(false);
    LoginConnect();
}

void UILaunch::OnValueChange(int idx) {
    // An index outside the table, such as -1, leaves the fields and the stored selection as they
    // are.
    if (idx < 0 || idx >= std::ssize(_serverDatas())) return;
    const ServerData& server = _serverDatas()[idx];
    const bool isCustom = server.Name == _customServerName;
    for (TextField* field : {ipInput.Get(), portInput.Get()}) {
        field->readOnly = !isCustom;
        // Cleared on each change. Otherwise every return to the custom row would add one more
        // store call, and edits would still be stored after switching to a fixed server.
        field->endEdit.Clear();
        if (isCustom) field->endEdit.Add({this, [this](const std::string&) { StoreCustomServer(); }});
    }
    // The custom row falls back to the address in the table until something has been saved; the
    // other rows ignore the saved values.
    ipInput->SetValue(isCustom ? Settings::GetText(customIP, server.IP) : server.IP);
    portInput->SetValue(isCustom ? Settings::GetText(customPort, server.Port) : server.Port);
    Settings::SetInt("ServerSelection", idx);
}

void UILaunch::StoreCustomServer() {
    // Either field's edit stores both, so address and port remain a pair.
    Settings::SetText(customIP, ipInput->Value());
    Settings::SetText(customPort, portInput->Value());
}

void UILaunch::LoginConnect() {
    // Text that isn't a number becomes port 0, and the connection is still tried.
    const std::uint32_t port = NumberIn<std::uint32_t>(portInput->Value()).value_or(0);
    // Address and port are put into NCacheData before the connect call, which gets neither of them
    // as an argument.
    NCacheData::SetString("login_ip", ipInput->Value());
    NCacheData::SetInt("login_port", static_cast<std::int32_t>(port));
    constexpr std::int32_t seconds = 10;
    SysPlugin::instance()->Net->LoginConnect(seconds, &SysPluginNet::OnRespDisconnect, false);
}

void UILaunch::DebugLoginSaveData() {
    const std::string& typed = userIDInput->Value();
    // Replaces an account but doesn't create one: if none was stored when the window opened, or
    // the text is unchanged, nothing is written.
    if (juxID.empty() || typed == juxID) return;
    Settings::SetText("juxID", typed);
    ProtectedStore::Set("juxToken", typed);
}

void UILaunch::Update() {
    if (videoPlayer->IsPaused()) videoRender->SetOn(false);
}
