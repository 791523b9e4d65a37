/*
 * Shows short messages through a replaceable listener, and SDK errors through the hint dialog. An
 * error's readable code is looked up in a small table, which can replace the caller's text, add an
 * action on confirmation or keep the error out of the dialog.
 */
#include "account/sdk/ViewUtil.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "account/sdk/BraskData.h"
#include "account/sdk/JUXNativeUtils.h"
#include "common/StringHelper.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"

namespace ViewUtil {
namespace {

constexpr std::int32_t title = 1810029;

/// Errors that are told in words of their own.
struct OwnText {
    std::string_view code;
    std::int32_t text;  // 0: the player isn't told
    void (*onConfirm)();
};
// The whole code has to match. For example, 111409-910 shows text 1811424 and ends the session on
// confirmation, while -1 has text 0 and is only logged.
constexpr OwnText ownTexts[] = {
    {"111409-910", 1811424, [] { BraskData::Instance().InGameSessionExpired(); }},
    {"110404-911", 1811425, nullptr},
    {"111504-910", 0, nullptr},
    {"114103-114103", 0, nullptr},  // the player gave up
    {"-1", 0, nullptr},
};

ShowToastListener& showToastListener() {
    // Starts with the system's toast, so ShowToast works before anybody calls SetShowToast.
    static auto& listener = *new ShowToastListener(&JUXNativeUtils::ShowToast);
    return listener;
}

}  // namespace

void SetShowToast(ShowToastListener listener) {
    showToastListener() = std::move(listener);
}
void ShowToast(const std::string& message) {
    if (!showToastListener()) return Log::Info("{}", message);
    showToastListener()(message);
}

void ShowJUXException(const std::string& message, const JUX::JUXError& error, bool showGameUI) {
    const std::string code = error.GetReadableUniqueCode();
    const auto own = std::find_if(std::begin(ownTexts), std::end(ownTexts),
                                  [&](const OwnText& one) { return one.code == code; });
    const bool hasOwn = own != std::end(ownTexts);
    // Text 0 falls back to the caller's message with the code filled in, so that the log line of
    // an untold error still names it.
    const std::string content =
        hasOwn && own->text != 0 ? StringReader::GetString(own->text) : StringHelper::Format(message, code);
    const bool isOnlyLogged = hasOwn && own->text == 0;
    // Comes before the check for an empty text: an error that can't be shown is logged in any
    // case.
    if (isOnlyLogged || !showGameUI || !UIManager::GetUI<UIHint>())
        return Log::Error("showToastMessage code: {}", content);
    if (content.empty()) return;
    UIHint::ShowHint(HintType::Yes, StringReader::GetString(title), content,
                     hasOwn && own->onConfirm ? Callback<void()>(own->onConfirm) : nullptr);
}

void ShowJUXException(const JUX::JUXError& error, bool showGameUI, std::int32_t languagePKey) {
    ShowJUXException(StringReader::GetString(languagePKey), error, showGameUI);
}

}  // namespace ViewUtil
