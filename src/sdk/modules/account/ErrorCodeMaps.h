#pragma once

#include "sdk/core/framework/JUXError.h"

/// The codes of each account operation for failures on the way: the network's, then the server's.
///
/// The first four digits name the operation, the last two the kind of failure.
namespace JUX::ErrorCodeMaps {

using Map = JUXError::CodeMap;

inline Map Codes(std::string_view network, std::string_view server) {
    return {{"3000", network}, {"4000", network}, {"6000", server}};
}

// Logins
inline const Map GUEST_LOGIN_CODE_MAP = Codes("110202", "110203");
inline const Map THIRD_PARTY_ACCOUNT_LOGIN_CODE_MAP = Codes("110402", "110403");
inline const Map MOBILE_PHONE_NUMBER_LOGIN_CODE_MAP = Codes("111102", "111103");
inline const Map EMAIL_LOGIN_CODE_MAP = Codes("111002", "111003");

// New accounts
inline const Map CREATE_AND_LOGIN_WITH_DEVICE_CODE_MAP = Codes("110902", "110903");
inline const Map CREATE_AND_LOGIN_WITH_THIRDPARTY_CODE_MAP = Codes("111202", "111203");
inline const Map CREATE_AND_LOGIN_WITH_EMAIL_CODE_MAP = Codes("110802", "110803");
inline const Map CREATE_AND_LOGIN_WITH_NEW_EMAIL_CODE_MAP = Codes("110702", "110703");

// Bindings
inline const Map REQUEST_BINDING_PROFILE_CODE_MAP = Codes("111502", "111503");
inline const Map BIND_THIRDPARTY_ACCOUNT_CODE_MAP = Codes("111407", "111408");
inline const Map BIND_MOBILE_PHONENUMBER_CODE_MAP = Codes("111402", "111403");
inline const Map EMAIL_BIND_WITH_PASSWORD_CODE_MAP = Codes("111606", "111607");
inline const Map EMAIL_BIND_WITH_VERIFICATIONCODE_CODE_MAP = Codes("111611", "111612");
inline const Map CHECK_DEVICE_BIND_STATE_CODE_MAP = Codes("110602", "110603");
inline const Map CHECK_THIRDPARTY_ACCOUNT_BIND_STATE_CODE_MAP = Codes("110502", "110503");
inline const Map CHECK_EMAIL_BIND_STATE_CODE_MAP = Codes("110302", "110303");
inline const Map CHECK_ALLOW_CHANGE_MOBILE_PHONENUMBER_BIND_STATE_CODE_MAP = Codes("113302", "113303");
inline const Map CHECK_MOBILE_PHONENUMBER_BIND_STATE_CODE_MAP = Codes("111602", "111603");

// The signed-in account
inline const Map REQUEST_VERIFY_ACCESSTOKEN_CODE_MAP = Codes("111902", "111903");
inline const Map REQUEST_ACCOUNT_INFO_CODE_MAP = Codes("112102", "112103");
inline const Map REQUEST_SSOTOKEN_CODE_MAP = Codes("115102", "115103");
inline const Map CHANGE_PHONENUM_STEP_CURRENT_CODE_MAP = Codes("112202", "112203");
inline const Map CHANGE_PHONENUM_STEP_CONFIRM_CODE_MAP = Codes("112302", "112303");
inline const Map MODIFY_EMAIL_PASSWORD_CODE_MAP = Codes("113002", "113003");
inline const Map RESET_EMAIL_PASSWORD_CODE_MAP = Codes("113102", "113103");

// Verification codes that are sent to the player
inline const Map SEND_EMAIL_VERIFICATIONCODE_BINDING_CODE_MAP = Codes("112402", "112403");
inline const Map SEND_EMAIL_VERIFICATIONCODE_CREATING_CODE_MAP = Codes("112502", "112503");
inline const Map SEND_EMAIL_VERIFICATIONCODE_RESET_CODE_MAP = Codes("113202", "113203");
inline const Map SEND_MOBILEPHONENUMBER_VERIFICATIONCODE_LOGIN_CODE_MAP = Codes("112602", "112603");
inline const Map SEND_MOBILEPHONENUMBER_VERIFICATIONCODE_BINDING_CODE_MAP = Codes("112702", "112703");
inline const Map SEND_MOBILEPHONENUMBER_VERIFICATIONCODE_CHANGEING_CURRENT_CODE_MAP =
    Codes("112802", "112803");
inline const Map SEND_MOBILEPHONENUMBER_VERIFICATIONCODE_CHANGEING_CONFIRM_CODE_MAP =
    Codes("112902", "112903");

}  // namespace JUX::ErrorCodeMaps
