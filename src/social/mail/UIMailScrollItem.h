#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/core/life/Callback.h"
#include "engine/input/Pointer.h"

class Graphic;
class Text;
struct MailData;

/// A letter in the mailbox.
class UIMailScrollItem : public Component, public TakesClick {
public:
    void UpdateMail(const MailData& mail, bool isSelected);
    void SetClickEvent(Callback<void(std::uint64_t mailUID)> action) { clickMailAction = std::move(action); }
    void Click(PointerEvent&) override { clickMailAction(_mailUID); }

    void Bind(Binder& bind) override;

private:
    enum MailStatusIndex { NoRead, HasAttach, Read, All };

    void updateMailTitleText(const MailData& mail);
    void updateMailStatus(const MailData& mail, bool isSelected);

    Ref<Object> ParentTrans;  // grows while the letter is open
    Ref<Text> MailTitle, Sender;
    std::vector<Ref<Graphic>> StatusObjs;  // by `MailStatusIndex`
    Ref<Object> ReadNoTakeAttachObj;       // it has been read, and its presents wait
    std::uint64_t _mailUID = 0;
    Callback<void(std::uint64_t mailUID)> clickMailAction;
};
