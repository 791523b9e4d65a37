#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/time/Timers.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Text;
class TipOperate;
class Toggle;
class UIItemIcon;
class UIMailScrollItem;
struct MailData;
struct OnShowReceiveMail;
struct OnUpdateMail;

enum class MailPageTab : std::int32_t { Mail, All };

/// The player's mailbox: the letters, the newest first, and the one that is open, with its presents.
class UIMail : public UIBase {
public:
    void Open(MailPageTab page = MailPageTab::Mail);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    static constexpr std::size_t MAX_REWARD_COUNT = 4;
    enum class ReceiveMailType { None, Single, Multi };

    // Its controls
    void OnToggleMail(bool isOn);
    void BtnClick_CloseMail() { Close(); }
    void BtnClick_GetMailReward();
    void BtnClick_GetAllMailReward();
    void BtnClick_DelMail();
    void BtnClick_DelAllMail();

    void initMailPage(MailPageTab page);

    // The list
    void updateMailHeadDatas(bool neeeReset);
    void OnMailUpdated(UIMailScrollItem& row, const std::uint64_t& mailUID);
    void OnMailClicked(std::uint64_t mailUID);
    void updateOneClickObjs();
    void updateMailCountUI();

    // The open letter
    const MailData* SelectedMail() const;
    void AskForBody();
    void GiveUp();
    void updateMailDetailUI();
    void updateMailDetailText(const MailData& mail);
    void ShowLetterButtons(const MailData& mail);
    void updateSelectMailTime();

    // Presents
    /// Whose presents aren't known.
    std::vector<std::uint64_t> GetNoFullDataList() const;
    void TakeAll();
    void ShowPresents(const std::vector<std::uint64_t>& mails);
    void FlyPresents(const MailData& mail);

    // What happens meanwhile
    void HandleUpdateMail(const OnUpdateMail& update);
    void HandleGetMailProcess();
    void HandleShowReceiveMail(const OnShowReceiveMail& received);
    void HandleGmMailText();
    void HandleConnectionLost();

    Ref<Object> MaskForProcess, MailObj, NoMailObj, LetterObj, MailDefault;
    Ref<Object> AllReceiveBtn, AllRemoveBtn, ReceiveBtn, RemoveBtn;
    Ref<Text> TitleText, MailCount, MailTitle, MailSender, RemailTimeText, MailContent;
    std::vector<Ref<Toggle>> MailToggleList;  // by page, as are the next two
    std::vector<Ref<Object>> AreaObjects, RedPointObjs;
    LongList<UIMailScrollItem, std::uint64_t> MailScroll;
    std::vector<Ref<UIItemIcon>> Attachs;
    std::vector<Ref<TipOperate>> Tips;

    MailPageTab _nowPage = MailPageTab::Mail;
    std::uint64_t _selectMailUID = 0;  // 0: none
    // Whose words and presents are on their way
    bool _isShowMsg = false;       // the selected letter's
    bool _isGetAllReward = false;  // all letters', to take their presents
    DelayedCall _givesUp;          // should the selected letter's never come
    ReceiveMailType _receiveType = ReceiveMailType::None;
};
