#pragma once

#include <string>

#include "ui/UIBase.h"

class Picture;
class Slider;
class Text;

/// Covers every change of the scene with a picture and a bar. While the client waits for the login server it
/// also watches the time: ten seconds without the session's key count as a lost connection.
class UILoading : public UIBase {
public:
    /// Moves the bar to a share from 0 to 1; at once when `smoothTime` is 0. Nothing before the window is
    /// there.
    static void SetProgress(float rate, float smoothTime = 0.3f);
    /// 1 while the window is hidden; 0 before it is there.
    static float GetNowProgress();
    /// Waits for the key anew: the client connects again.
    static void Reset();

    bool Show(bool b, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Update() override;
    void Disabled() override;

private:
    void UpdateProgress();
    void OpenHelp();

    Ref<Text> _version, _tips, _progressText;
    Ref<Slider> _progressBar;
    Ref<Picture> _bg;
    Ref<Object> _animatorIcon, _root;

    std::string _progressString;  // with a place for the percentage
    bool _initialVersion = false;
    bool _login = false;   // the key has been seen
    float _loginTime = 0;  // spent waiting for it

    static inline Ref<UILoading> _instance;
    static inline int _openCounter = 0;
};
