#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Binder.h"

class Graphic;
class Slider;
class Text;
class UIHintAnnouncement;
class UIHintMaintain;
class UIHintUpdate;
class UIHint_ExpiredAccount;
class UIHint_Login;

/// Which step of the start the bar shows.
enum class ProgressType { LoadGameData, LoginJUX, Downloading };

/// Covers the whole start, from the first frame until the launch window is there: a logo that fades, then a
/// progress bar. It also asks the player what the start has to ask. Questions wait until the logo has faded;
/// each question is there once, and a new one replaces the one before.
class UIHintLoading : public Component {
public:
    /// Null while there is none.
    static UIHintLoading* Instance();
    /// Makes it when it isn't there, then calls back; also when it can't be made, so look for `Instance`.
    static void Load(Callback<void()> callback);

    /// It comes once, and fades by itself.
    void ShowLogo(bool show);
    bool CheckLogoEnd() const;
    /// Runs at once when the logo has faded. Only the last action that has to wait is kept.
    void AddLogoEndAction(Callback<void()> action);
    /// Begins the step with an empty bar.
    void SetProgressType(ProgressType type);
    /// 1 is full. The bar glides, but jumps to both its ends.
    void UpdateProgress(float rate);

    // Questions of the start

    void SetupAnnouncement(std::string desc);
    /// `endTime` in Unix seconds, and the address of the game's own page.
    void SetupMaintain(std::string desc, std::int64_t endTime, std::string fb);
    /// A forced update can't be put off.
    void SetupUpdateStore(std::string desc, std::string storeURL, bool force);
    /// Something has failed; `submit` tries it again. Its texts need no tables.
    void SetupRetry(Callback<void()> submit);
    /// So many megabytes have to be free. The player can only leave.
    void SetupStorageError(int space);
    void SetupDownload(std::int64_t size, Callback<void()> submit);

    // Questions about the account. These don't wait for the logo.

    void ShowExpiredLoginHint();
    void ShowExpiredAccount();
    void ShowAccountBlockHint();
    void OpenTicket();

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    /// What a retry says before there are tables.
    struct TextData {
        int LocalizationID = 0;  // of `LangList`
        std::string HintDisconnectTitle, HintDisconnectContent, HintDisconnectButton;
        void Bind(Binder& bind);
    };

    static void HandleLoaded(UIHintLoading* made);
    Routine SetupText();
    void SetupLauguage();
    bool CheckTextOK() const;
    /// Shows the prompt box with one button, which hides it again and then acts.
    void Ask(std::string title, std::string content, std::string button, Callback<void()> submit);

    Ref<Graphic> _logo;
    Ref<Object> _startBlack, _loadingRoot;
    Ref<Text> _downloadText, _tipText, _helpText, _version;
    Ref<Slider> _downloadProgress;
    Ref<Object> _help;
    Ref<UIHint_Login> _hint;
    Ref<UIHintMaintain> _maintain;
    Ref<UIHintUpdate> _update;
    Ref<UIHintAnnouncement> _announcement;
    Ref<UIHint_ExpiredAccount> ExpiredAccount;

    std::string _languageSettingText;  // pairs of numbers: a device's language and the game's for it
    std::vector<TextData> _textData;
    std::size_t _textDataIndex = 0;

    std::string _progressText;  // with a place for the percentage
};
