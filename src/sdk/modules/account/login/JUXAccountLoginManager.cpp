#include "sdk/modules/account/login/JUXAccountLoginManager.h"

#include <utility>

#include <fmt/core.h>

#include "engine/core/time/Arrivals.h"
#include "engine/system/NumberIn.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/service/CommonHeaders.h"

namespace JUX {
namespace {

constexpr const char* tag = "JUXPassportLoginManagerHelper";
constexpr bool isForAudting = false;

enum ResultCode { Succeeded = 16897, Failed = 16898, Cancelled = 16899 };

/// An error whose code stands for the one beneath it.
JUXError Fail(const char* code, const std::string& baseCode) {
    return JUXError::Error(code).SetUnderlyingError(JUXError::Error(baseCode));
}

const char* CodeOf(const std::string& exceptionCode) {
    const int number = NumberIn<int>(exceptionCode).value_or(0);
    if (number >= 901 && number <= 999) return "114102";
    if (number == 1001) return "114103";
    if (number == 1002) return "114104";
    return number > 1002 ? "114105" : "114101";
}

/// Empty when the bundle has none.
std::string GetText(const Java::Object& extras, const char* name) {
    const Java::Value text = extras->Call("getString", name);
    return text.IsNull() ? "" : text.Text();
}

}  // namespace

void JUXAccountLoginManager::Login(int requestCode, JUXAccountLoginManagerRequestTokenDelegate delegate) {
    switch (behavior) {
        case JUXAccountLoginBehavior::Native:
            return helper.EnterNativeApp(requestCode, configuration, delegate);
        case JUXAccountLoginBehavior::Browser:
            return helper.EnterWeb(requestCode, configuration, delegate);
    }
    UniformLogger::Warn("JUXPassportLoginManager",
                        fmt::format("unknow behavior:{}", static_cast<int>(behavior)));
}

JUXAccountScenario JUXAccountLoginManagerHelper::GetJUXAccountScenario(int requestCode) {
    if (requestCode == bindingRequestCode) return JUXAccountScenario::Binding;
    if (requestCode != loginRequestCode)
        UniformLogger::Error(tag, fmt::format("unknown requestCode:{}", requestCode));
    return JUXAccountScenario::Login;
}

void JUXAccountLoginManagerHelper::EnterWeb(int requestCode, const JUXConfiguration& configuration,
                                            JUXAccountLoginManagerRequestTokenDelegate delegate) {
    Enter("enterWeb", requestCode,
          {requestCode, static_cast<int>(GetJUXAccountScenario(requestCode)), configuration.GameId,
           configuration.SecretKey, isForAudting, "2.3", UDIDManager::SharedInstance().GetUDID(),
           UIIDFactory::GetUIID(), UserAgentGenerator::Generate()},
          delegate);
}

void JUXAccountLoginManagerHelper::EnterNativeApp(int requestCode, const JUXConfiguration& configuration,
                                                  JUXAccountLoginManagerRequestTokenDelegate delegate) {
    Enter("enterNativeApp", requestCode,
          {requestCode, static_cast<int>(GetJUXAccountScenario(requestCode)), configuration.GameId,
           configuration.SecretKey, isForAudting, 1},
          delegate);
}

void JUXAccountLoginManagerHelper::Enter(const char* method, int requestCode,
                                         const Java::Arguments& arguments,
                                         JUXAccountLoginManagerRequestTokenDelegate delegate) {
    passportLoginManagerRequestTokenDelegate = delegate;
    this->requestCode = requestCode;
    KestrelPlayer::SetActivityResultListener({this, &JUXAccountLoginManagerHelper::OnActivityResult});
    try {
        Java::CallStatic("com.jux.sdk.account.juxpassport.JUXPassportHelper", method, arguments);
    } catch (const Java::Exception& exception) {
        UniformLogger::Exception(tag, "没有匹配的APP，请下载安装", exception);
        std::exchange(passportLoginManagerRequestTokenDelegate, nullptr)(Fail("114106", "114106"),
                                                                         std::nullopt);
    }
}

void JUXAccountLoginManagerHelper::OnActivityResult(int requestCode, int resultCode,
                                                    const Java::Object& intent) {
    UniformLogger::Info(tag, fmt::format("requestCode:{}, resultCode:{}", requestCode, resultCode));
    if (requestCode != loginRequestCode && requestCode != bindingRequestCode)
        return UniformLogger::Info(tag, "a result of something else");
    const Java::Value found = intent ? intent->Call("getExtras") : Java::Value();
    if (found.IsNull()) return UniformLogger::Info(tag, "a result without extras");
    if (requestCode != this->requestCode) return UniformLogger::Info(tag, "requestCode != this.requestCode");

    // Taken out first: the delegate may begin the next sign-in.
    const auto delegate = std::exchange(passportLoginManagerRequestTokenDelegate, nullptr);
    UniformLogger::Info(tag, fmt::format("listener:{}", static_cast<bool>(delegate)));
    const Java::Object& extras = found.AnObject();
    switch (resultCode) {
        case Succeeded:
            if (const std::string token = GetText(extras, "JUX_PASSPORT_TOKEN"); !token.empty())
                return delegate(JUXError::NoneError(), JUXAccountTokenResult{token});
            UniformLogger::Error(tag, "数据异常！");
            return delegate(Fail("114101", "114101"), std::nullopt);
        case Failed: {
            const std::string exceptionCode = GetText(extras, "KEY_EXCEPTION_CODE");
            return delegate(Fail(CodeOf(exceptionCode), exceptionCode), std::nullopt);
        }
        case Cancelled:
            return delegate(Fail("114103", "114103"), std::nullopt);
        default:
            return delegate(Fail("114101", "114101"), std::nullopt);
    }
}

void JUXAppleLoginManager::Login(const JUXConfiguration& configuration,
                                 JUXAppleLoginManagerRequestTokenDelegate delegate) {
    UniformLogger::Info("JUXAppleLoginManagerHelper", "gameid:" + configuration.GameId);
    Arrivals::Post([=] { delegate(Fail("114201", "114201"), std::nullopt); });
}

}  // namespace JUX
