#pragma once

#include <cstdint>
#include <string>

#include "engine/core/life/Callback.h"
#include "sdk/core/framework/JUXError.h"

/// How the game shows what the SDK has to say.
namespace ViewUtil {

/// A short message of the system.
void ShowToast(const std::string& message);
/// Who shows them from now on; without anybody they are only logged.
using ShowToastListener = Callback<void(const std::string& message)>;
void SetShowToast(ShowToastListener listener);

/// Shows an error in the hint dialog. The message is a text with {0} for the error's readable code; a few
/// errors have texts of their own, and some are only logged. So is every one without `showGameUI`, and when
/// the dialog isn't there.
void ShowJUXException(const std::string& message, const JUX::JUXError& error, bool showGameUI);
void ShowJUXException(const JUX::JUXError& error, bool showGameUI, std::int32_t languagePKey);

}  // namespace ViewUtil
