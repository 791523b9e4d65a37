#pragma once

#include "native/NativeSingleton.h"

/// Takes mails from the game library.
class MailNativeManager : public NativeSingleton<MailNativeManager> {};
