#pragma once

#include <string>

#include "engine/core/life/Callback.h"

/// What the game asks of the device through the maker's Java class.
namespace JUXNativeUtils {

void OpenBrowser(const std::string& url);
/// A short message of the system.
void ShowToast(const std::string& message);

/// Signs in at the platform's game service. Answers in a later frame.
using TokenListener = Callback<void(bool succeed, const std::string& token)>;
void FetchGooglePlayToken(TokenListener listener);
void FetchGooglePlayTokenLegacy(TokenListener listener);

}  // namespace JUXNativeUtils
