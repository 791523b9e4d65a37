#pragma once

#include "native/NativeSingleton.h"
#include "protocol/records/social/MailRecords.h"
#include "session/MessageTable.h"

/// Takes letters from the game library, which hands them over in parts.
class MailNativeManager : public NativeSingleton<MailNativeManager> {
public:
    // Called by the library
    void AddMailHeadList(const Protocol::Outer::Mail::A_AllMailHead_Result& part);
    void AddMailBodyList(const Protocol::Outer::Mail::A_GetMailBody_Result& part);

private:
    MessageList<Protocol::Outer::Mail::sPlayerMailHead> _tempMailHeads;
    MessageList<Protocol::Outer::Mail::sPlayerMailBody> _tempMailBodys;
};
