#pragma once

#include <cstddef>
#include <span>
#include <string>

#include "ui/UIBase.h"

class Button;
class Dropdown;
class Picture;
class Text;
class TextField;
class Video;

/// Connects to the login server as soon as it is there. The player sees the version and a film; the controls
/// with which a developer picks another server stay hidden.
class UILaunch : public UIBase {
public:
    struct ServerData {
        std::string Name, IP, Port;
    };
    static std::span<const ServerData> _serverDatas();
    /// The row of the game's own servers, or the first.
    static int _defaultServerIndex();

    void OnValueChange(int idx);
    void LoginConnect();
    /// Takes the typed account in place of the stored one. For a developer's own button.
    void DebugLoginSaveData();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Update() override;

private:
    void StoreCustomServer();

    Ref<Video> videoPlayer;
    Ref<Picture> videoRender;
    Ref<Button> startBtn;
    Ref<TextField> ipInput, portInput, userIDInput;
    Ref<Dropdown> ServerList;
    Ref<Text> VersionText;
    std::string juxID;
};
