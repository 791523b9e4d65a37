/*
 * Asks the service whether the player has agreements to sign, sends the consent and fetches the
 * list of agreements for the settings. The controller first compares the way of asking, then the
 * stored time of the last signing, and only then sends a request. That time is written after a
 * successful Sign and also when the service says there is nothing to sign, so both keep the next
 * check from asking for a day. Answers are read by helpers that throw on missing parts; the
 * callers turn this into an error for the delegate.
 */
#include "sdk/modules/services/JUXAgreementSigning.h"

#include <algorithm>
#include <cstdlib>

#include "engine/core/time/Arrivals.h"
#include "engine/system/Json.h"
#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/core/service/SimpleServiceClient.h"
#include "sdk/modules/services/ServiceFailures.h"

namespace JUX {
namespace {

using StatusValue = JUXAgreementSigningStatusValue;

// Goes into the error when an answer came as a success but its JSON couldn't be read.
constexpr int unreadable = 5001;
constexpr const char* tag = "JUXServiceClient";

/// The maker's service for agreements.
class AgreementSigningService : SimpleServiceClient {
public:
    void RequestStatus(const std::string& accessKey, JUXServiceClientResponseListener listener) const {
        Ask("index/has_agreed", {{"access_token", accessKey}}, std::move(listener));
    }
    void Sign(const std::string& accessKey, const std::vector<JUXAgreement>& agreements,
              JUXServiceClientResponseListener listener) const {
        const std::string policies = ListToJSONArray(agreements);
        UniformLogger::Info(tag, "policies:" + policies);
        Ask("index/agree", {{"access_token", accessKey}, {"policies", policies}}, std::move(listener));
    }
    void RequestAssignedAgreementsForSetting(JUXServiceClientResponseListener listener) const {
        Ask("index/policies", {}, std::move(listener));
    }

private:
    std::string BaseURL() const override { return AgreementSigningServiceURLMatcher().URL() + "/api/"; }
    std::string APIVersion() const override { return "1.1"; }

    static std::string ListToJSONArray(const std::vector<JUXAgreement>& agreements) {
        // Begins as an array and not as null, so that an empty list is still sent as a list.
        Json list = Json::array();
        for (const JUXAgreement& agreement : agreements)
            list.push_back(agreement.ToJObject());
        return JArrayExtend::ToSimpleString(list);
    }
    void Ask(const char* path, const Parameters& parameters,
             JUXServiceClientResponseListener listener) const {
        Get(path, parameters, DefaultRequestHeaders(), std::move(listener));
    }
};

// Treats a member that is null like one that is missing. The pointer leads into the object and is
// good only as long as that lives.
const Json* Find(const Json& object, const char* name) {
    const auto found = object.find(name);
    return found == object.end() || found->is_null() ? nullptr : &*found;
}
std::string TextOf(const Json& object, const char* name) {
    const Json* text = Find(object, name);
    return text ? JsonText(*text) : "";
}

JUXAgreement CreateAgreement(const Json& one) {
    // Only id and type are required: without one of them at throws and the whole answer counts as
    // unreadable. A missing title, url or typeLabel becomes an empty text, a missing version stays
    // none and innerVersion stays 0.
    JUXAgreement agreement{.ID = static_cast<std::int32_t>(JsonInt(one.at("id"))),
                           .Title = TextOf(one, "title"),
                           .Type = static_cast<std::int32_t>(JsonInt(one.at("type"))),
                           .URL = TextOf(one, "url"),
                           .LocalizedName = TextOf(one, "typeLabel")};
    if (const Json* version = Find(one, "version")) agreement.Version = JsonText(*version);
    if (const Json* version = Find(one, "innerVersion"))
        agreement.InnerVersion = static_cast<std::int32_t>(JsonInt(*version));
    return agreement;
}

std::vector<JUXAgreement> ReadAgreements(const Json& list) {
    std::vector<JUXAgreement> agreements;
    // get_ref throws when this is no array. A plain loop would take null for an empty list and an
    // object for a list of its values. Entries that are null are skipped.
    for (const Json& one : list.get_ref<const Json::array_t&>())
        if (!one.is_null()) agreements.push_back(CreateAgreement(one));
    return agreements;
}

JUXAgreementSigningStatus ReadStatus(const Json& answer) {
    const Json& data = answer.at("data");
    const auto file = std::make_shared<JUXAgreementSigningFile>();
    file->SetAgreements(ReadAgreements(data.at("policies")));
    // The words are optional, the policies above aren't: an answer without labels still gives a
    // file.
    if (const Json* labels = Find(data, "displayLabels")) {
        file->LocalizedTitle = TextOf(*labels, "popupTitle");
        file->LocalizedCaption = TextOf(*labels, "popupMessage");
        file->LocalizedActionSign = TextOf(*labels, "labelOfAgreeButton");
    }
    JUXAgreementSigningStatus status;
    status.SetAgreementSigningFile(file);
    return status;
}

void SortAgreements(std::vector<JUXAgreement>& agreements,
                    const std::vector<std::int32_t>& agreementOrderInType) {
    const auto placeOf = [&](const JUXAgreement& agreement) {
        return std::find(agreementOrderInType.begin(), agreementOrderInType.end(), agreement.Type);
    };
    // A type that isn't in the order gets the end as its place and so comes last. With the order
    // 2, 1 the types 1, 3, 2, 1 become 2, 1, 1, 3. The sort is stable, so agreements of one type
    // stay as the service sent them.
    std::ranges::stable_sort(agreements, {}, placeOf);
    UniformLogger::Info("JUXAgreementSigningStatus", "agreements size:" + std::to_string(agreements.size()));
}

/// The key is that of the player who asked: another may be here by now.
void RememberSigning(const std::string& key) {
    LocalStorage::WriteLong(key, DateTimeHelper::GetNowTimeStamp());
}

void HandleStatus(const JUXServiceClientResponse& answer, const std::string& key,
                  const JUXStatusRequestDelegate& delegate) {
    constexpr int nothingToSign = 202;
    // Taken before the general test for success, because here the delegate gets both: an error
    // with the code 202 and a status of Signed without a file. The time is stored first, so a
    // delegate that asks again at once is already told NotNeedRequest.
    if (answer.failCode == 0 && answer.businessErrorCode == nothingToSign) {
        RememberSigning(key);
        return delegate(JUXError::Instantiated("320105", "10", nothingToSign),
                        JUXAgreementSigningStatus{.Value = StatusValue::Signed});
    }
    if (!answer.IsSuccess()) return delegate(FailureOf(answer, "3201"), std::nullopt);
    std::optional<JUXAgreementSigningStatus> status;
    try {
        status = ReadStatus(*answer.response);
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "", error);
    }
    // Called outside the try, so that an exception from the delegate isn't taken for an unreadable
    // answer. If reading threw, the status is still none and goes along with the error.
    delegate(status ? JUXError::NoneError() : JUXError::Instantiated("320103", "20", unreadable), status);
}

}  // namespace

Json JUXAgreement::ToJObject() const {
    // A version that is none is sent as null, the member isn't left out. Both branches are made
    // Json because the choice needs one common type.
    return {{"id", ID}, {"version", Version ? Json(*Version) : Json()}, {"innerVersion", InnerVersion}};
}

// The status

void JUXAgreementSigningStatus::SetAgreementSigningFile(std::shared_ptr<JUXAgreementSigningFile> file) {
    agreementSigningFile = std::move(file);
    // Signed is set even though the file may still wait for the player. Whether there is something
    // to sign shows in the file, not in this value.
    Value = StatusValue::Signed;
}

std::shared_ptr<JUXAgreementSigningFile> JUXAgreementSigningStatus::PrepareFileToBeSigned(
    const std::vector<std::int32_t>& agreementOrderInType) const {
    // Sorts the shared file itself, although the method is const: copies of this status and others
    // who hold the file see the new order too. An empty order leaves the list as it is.
    if (agreementSigningFile && !agreementOrderInType.empty())
        SortAgreements(agreementSigningFile->agreements, agreementOrderInType);
    return agreementSigningFile;
}

void JUXAgreementSigningController::Inform(std::string_view way,
                                           const JUXStatusRequestDelegate& delegate) const {
    // With "asap" configured, InformKindly ends in the answer below, without a request and without
    // a look at the stored time.
    if (IsMatch(way)) return RequestStatus(delegate);
    Tell(StatusValue::ShouldRenewButPostponed, delegate);
}

void JUXAgreementSigningController::RequestStatus(JUXStatusRequestDelegate delegate) const {
    // In seconds. A last signing 50000 seconds ago means no request, one 100000 seconds ago means
    // a request. A stored time that lies 200000 seconds ahead leads to a request as well, since
    // the distance counts and not its sign; otherwise the player wouldn't be asked until the clock
    // had caught up.
    constexpr std::int64_t day = 86400;
    const std::string key = JUXAgreementSigning::LastSigningTimestampKey();
    // One that is yet to come was written while the device's clock was ahead.
    if (std::abs(DateTimeHelper::GetNowTimeStamp() - LocalStorage::ReadLong(key)) <= day)
        return Tell(StatusValue::NotNeedRequest, delegate);
    // The service object lives only for this statement, so the listener carries copies of the key
    // and the delegate.
    AgreementSigningService().RequestStatus(
        AccountDefaultCompactProxy().GetAccessKey(),
        {&_module, [=](const JUXServiceClientResponse& answer) { HandleStatus(answer, key, delegate); }});
}

void JUXAgreementSigningController::Tell(StatusValue value, const JUXStatusRequestDelegate& delegate) const {
    // Copies the delegate, which is only a reference here and may be gone when the posted call
    // runs. Posting keeps the order the same for callers: they aren't answered within their own
    // call, whether or not a request was needed.
    const Callback<void()> tell(
        &_module, [=] { delegate(JUXError::NoneError(), JUXAgreementSigningStatus{.Value = value}); });
    Arrivals::Post([=] { tell(); });
}

// The module

std::string JUXAgreementSigning::LastSigningTimestampKey() {
    // One entry for each pair of game and player, so a change of account doesn't inherit another's
    // signing. If this text changes, the times stored so far are no longer found.
    return "jux.sdk.agreement.last.signing.timestamp._" +
           JUXConfigurationManager::SharedInstance().GetConfiguration().GameId + "_" +
           AccountDefaultCompactProxy().GetJUXId();
}

void JUXAgreementSigning::Sign(const std::shared_ptr<const JUXAgreementSigningFile>& file,
                               JUXSigningDelegate signingDelegate) const {
    if (!file) return;
    // The key is made now, with the request, and not when the answer comes. A failure stores
    // nothing, so it doesn't put off the next check.
    AgreementSigningService().Sign(
        AccountDefaultCompactProxy().GetAccessKey(), file->agreements,
        {this, [=, key = LastSigningTimestampKey()](const JUXServiceClientResponse& answer) {
             if (!answer.IsSuccess()) return signingDelegate(FailureOf(answer, "3202"));
             RememberSigning(key);
             signingDelegate(JUXError::NoneError());
         }});
}

void JUXAgreementSigning::RequestAssignedAgreements(JUXAssignedAgreementsRequestDelegate delegate) {
    // The answer is filed under the game that was asked for, hence the copy in the listener.
    const std::string gameId = configuration.GameId;
    const auto known = assignedAgreementsMap.find(gameId);
    if (known != assignedAgreementsMap.end()) return delegate(JUXError::NoneError(), known->second);
    AgreementSigningService().RequestAssignedAgreementsForSetting(
        {this, [=, this](const JUXServiceClientResponse& answer) {
             if (!answer.IsSuccess()) return delegate(FailureOf(answer, "3203"), {});
             JUXAssignedAgreements read;
             try {
                 read.Agreements = ReadAgreements(answer.response->at("data"));
             } catch (const std::exception& error) {
                 UniformLogger::Exception(tag, "", error);
                 return delegate(JUXError::Instantiated("320303", "20", unreadable), {});
             }
             // An empty list is passed on but not kept, so the next call asks the service again.
             if (!read.Agreements.empty()) assignedAgreementsMap[gameId] = read;
             delegate(JUXError::NoneError(), read);
         }});
}

}  // namespace JUX
