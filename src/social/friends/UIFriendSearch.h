#pragma once

#include <cstdint>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "protocol/records/social/MeishiRecords.h"

class Button;
class Graphic;
class Picture;
class Text;
class TextField;

/// A player who was found: with a button to invite them, or to accept their invitation.
class UIFriendSearchResult : public Component, public TakesClick {
public:
    void SetData(const Protocol::Outer::Meishi::MeishiSocial& found);
    /// Nobody is found any more.
    void Clear();

    void Click(PointerEvent&) override;
    void Bind(Binder& bind) override;

private:
    void BtnClick_InviteSend();
    void BtnClick_AcceptRecv();

    Ref<Text> SearchRoleName, SearchLevel;
    Ref<Picture> SearchIcon;
    Ref<Object> SendBtn, ConfirmFriendBtn;
    Protocol::Outer::Meishi::MeishiSocial SearchData;
    bool _searchSuccessFlag = false;
};

/// Finds a player by number. The next search has to wait for some seconds.
class UIFriendSearch : public Component {
public:
    /// Nothing typed, nobody found, and no need to wait.
    void Clear();
    /// What it found is gone.
    void ShowNothing();
    void ShowFound(const Protocol::Outer::Meishi::MeishiSocial& found);

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    static constexpr int SEARCH_COUNT_DOWN_SCECONDS = 3;

    void BtnClick_SearchPlayer();
    void Lock(bool isLocked);
    void ShowSeconds();
    void ShowError(std::int32_t text);

    Ref<TextField> SearchInput;
    Ref<Graphic> SearchImg;
    Ref<Button> SearchBtn;
    Ref<Text> SearchCountMsg, SearchErrorMsg;
    Ref<Object> SearchDefault;
    Ref<UIFriendSearchResult> SearchResult;

    std::uint32_t _wanted = 0;  // whose card was asked for
    bool _searchingFlag = false;
    float _searchCountDown = 0;  // towards the next second; the first one may be short
    int _secondsCount = 0;       // until the next search
};
