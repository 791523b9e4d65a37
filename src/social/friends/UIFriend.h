#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/core/time/Timers.h"
#include "protocol/enums/SocialEnums.h"
#include "ui/UIBase.h"

class InfiniteScrollBase;
class Text;
class Toggle;
class UIFriendBaseItem;
class UIFriendInteractionBG;
class UIFriendSearch;
struct OnGetHintDataSucceed;
struct OnUpdateActionPtInfo;
struct OnUpdateUIFriend;

/// Friends, invitations, blocked players and guests: a page each, with a list. A row that is tapped opens the
/// buttons for what can be done with that player. While it is shown the server tells of each change.
class UIFriend : public UIBase {
public:
    /// Shows the buttons beside a row.
    void SelectTargetShowAction(const UIFriendBaseItem& row);
    /// The search's result has a block button alone.
    void SelectFoundPlayer(std::uint32_t player, const std::string& name, const Object& result);
    /// Invites a player who is neither a friend, nor blocked, nor invited already.
    void Request_Invite(std::uint32_t target, bool resetSearch);
    void AcceptInvitation(std::uint32_t player);
    /// Asks whether to unblock that player, or to invite them as well.
    void AskToUnblock(std::uint32_t player, const std::string& name);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    /// What can be done with a player, in the order of the buttons.
    enum eSocialType { DeleteFriend, AddBlack, GetInfo, GoFarm, AddFriend, All };

    // Pages
    void OnToggleFriendList(bool isOn) { ShowPage(eFriendPageType::Friend, isOn); }
    void OnToggleInviteSend(bool isOn);
    void OnToggleInviteRecv(bool isOn) { ShowPage(eFriendPageType::InviteRecv, isOn); }
    void OnToggleSocial(bool isOn);
    void OnToggleBlack(bool isOn) { ShowPage(eFriendPageType::Black, isOn); }
    void OnToggleVisitor(bool isOn) { ShowPage(eFriendPageType::Visitor, isOn); }
    void ShowPage(eFriendPageType page, bool isOn);
    void initShowPage(eFriendPageType page);
    void meishiDetailProcess();
    void updatePageInfo();
    void ShowGiftsLeft();
    void OnFriendUpdated(int index, Object& row) { UpdateRow(eFriendPageType::Friend, index, row); }
    void OnInviteSendUpdated(int index, Object& row) { UpdateRow(eFriendPageType::InviteSend, index, row); }
    void OnInviteRecvUpdated(int index, Object& row) { UpdateRow(eFriendPageType::InviteRecv, index, row); }
    void OnBlackUpdated(int index, Object& row) { UpdateRow(eFriendPageType::Black, index, row); }
    void OnVisitorUpdated(int index, Object& row) { UpdateRow(eFriendPageType::Visitor, index, row); }
    static void UpdateRow(eFriendPageType page, int index, Object& row);
    InfiniteScrollBase* List(eFriendPageType page) const;

    // Its buttons
    void BtnClick_Close() { Close(); }
    void BtnClick_Social(int socialType);
    void BtnClick_SocialLogin();
    void SettingActionObj(std::uint32_t player, const std::string& name, const Object& beside);
    void initChangePage();
    void Visit(std::uint32_t player);
    void RemoveFromBlack(std::uint32_t player, bool invite);

    // What happens meanwhile
    void HandleFinishSubscribe();
    void HandleUpdateFriend(const OnUpdateUIFriend& update);
    void HandleRemovedFromBlack();
    void HandleGetHint(const OnGetHintDataSucceed& hint);
    void HandleUpdateGifts(const OnUpdateActionPtInfo& update);

    // By page
    std::vector<Ref<Toggle>> TabToggleList;
    std::vector<Ref<Object>> PageList;
    std::vector<Ref<InfiniteScrollBase>> ScrollList;  // the social page has none
    std::vector<Ref<Object>> DefaultItemObjs;         // a sample of each list's rows

    Ref<Text> FriendCountMsg, InviteSendCountMsg, InviteRecvCountMsg, BlackCountMsg, SendPtGiftCount;
    Ref<Object> InviteRecPageObj, NoInviteRecObj, BlackPageObj, NoBlackObj, NoInviteSendObj, NoVisitorObj;
    Ref<Object> NoGiftObj, ActHasSendGiftObj, FriendRedPointObj, InviteRecvRedPointObj;
    Ref<Object> SocialLoginObj, SocialListObj, FriendActionObj;
    Ref<UIFriendSearch> Search;
    Ref<UIFriendInteractionBG> InteractionBG;
    std::vector<Ref<Object>> InteractionBtnList;  // by `eSocialType`

    eFriendPageType _nowPage = eFriendPageType::Friend;
    std::uint32_t _nowSelectPlayerId = 0;  // whose buttons are open; 0: nobody's
    std::string _nowSelectPlayerName;
    bool _hasLists = false;  // since the window was opened
    /// Who is being taken off the black list, and whether they are invited then.
    std::vector<std::pair<std::uint32_t, bool>> _removeBlackTargets;
    bool _isSocialLogin = false;
    DelayedCall _asksAgain;  // for cards that haven't come
};
