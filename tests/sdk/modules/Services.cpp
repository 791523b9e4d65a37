// The SDK's smaller modules, each against a server that answers as it is told.

#include <list>

#include "android/StandIn.h"
#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/AnsweringServer.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/framework/configuration/SettingsFile.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/core/service/SimpleServiceClient.h"
#include "sdk/modules/account/JUXSession.h"
#include "sdk/modules/services/JUXAgreementSigning.h"
#include "sdk/modules/services/JUXAppRating.h"
#include "sdk/modules/services/JUXInGameReporting.h"
#include "sdk/modules/services/JUXTranslator.h"
#include "sdk/modules/services/JUXURLBundle.h"
#include "sdk/modules/services/KWTybridHelper.h"
#include "sdk/modules/services/PushNotifications.h"
#include "sdk/modules/services/RealNameVerificationPanel.h"
#include "sdk/modules/services/RealNameVerificationService.h"
#include "sdk/modules/services/ServiceFailures.h"

namespace JUX {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

// Sends the services' addresses to the test's own server for as long as a test runs, and turns an
// operation's callback into a value that can be compared.
class ServiceModules : public AnsweringServer {
protected:
    ServiceModules() {
        Deployment::SetLocalService(host.substr(host.rfind('/') + 1));
        Deployment::Override(ReadSettingsFile().at("deployment"));
    }
    // Several tests override hosts of their own. Putting the settings file's deployment back keeps
    // these from reaching the next test in the same process.
    ~ServiceModules() override { Deployment::Override(ReadSettingsFile().at("deployment")); }

    /// The readable code of an operation's error.
    template <class Begin>
    std::string Wait(Begin begin) {
        // An empty code means that no answer has come yet. Success ends the wait too, since it
        // reads "0". The callback refers to this local variable, so it has to run before Wait
        // returns.
        std::string code;
        begin([&](const JUXError& error) { code = error.GetReadableUniqueCode(); });
        FramesUntil([&] { return !code.empty(); });
        return code;
    }
    std::string Field(const char* name) const { return received.get_param_value(name); }
};

// Agreements

class Agreements : public ServiceModules {
protected:
    // Passes the error to Wait and leaves the status in answered, so a test can look at both after
    // one call. The flag chooses how the module is asked, which may differ from the way it was
    // configured.
    std::string Ask(const JUXAgreementSigning& module, bool kindly = false) {
        return Wait([&](auto answer) {
            const JUXStatusRequestDelegate done(this, [=, this](const JUXError& error, const auto& told) {
                // Stored before the answer is given, because the answer ends the wait and the test
                // reads the status right after it.
                answered = told;
                answer(error);
            });
            kindly ? module.Signing().InformKindly(done) : module.Signing().InformAsap(done);
        });
    }
    // Moves the stored time of the last signing instead of waiting for a day to pass. A negative
    // number puts that time in the future: -86401 is a day and a second ahead of now.
    static void LastSigned(std::int64_t secondsAgo) {
        Settings::SetText(JUXAgreementSigning::LastSigningTimestampKey(),
                          std::to_string(DateTimeHelper::GetNowTimeStamp() - secondsAgo));
    }
    static std::vector<int> Types(const JUXAgreementSigningFile& file) {
        std::vector<int> types;
        for (const JUXAgreement& agreement : file.agreements)
            types.push_back(agreement.Type);
        return types;
    }

    // Status of the latest question, overwritten by the next one. It is empty when the operation
    // failed before there was a status to tell.
    std::optional<JUXAgreementSigningStatus> answered;
};

using Value = JUXAgreementSigningStatusValue;

// The module goes to the server when it is asked in the way it was configured for and a day has
// passed since the last signing. An empty configuration counts as asap here.
TEST_F(Agreements, AreAskedForInTheConfiguredWayAndOnceADay) {
    body = R"({"error": {"code": 202}})";
    const JUXAgreementSigning asap(""), kindly("kindly");
    // Asked in the way that wasn't configured, both modules succeed with a postponed status and
    // send nothing, as the count of 0 below confirms.
    EXPECT_EQ(Ask(asap, true), "0");
    EXPECT_EQ(answered->Value, Value::ShouldRenewButPostponed);
    EXPECT_EQ(Ask(kindly), "0");
    EXPECT_EQ(answered->Value, Value::ShouldRenewButPostponed);
    // 86395 seconds ago is still within the day of 86400 seconds. The five seconds to spare keep a
    // slow run from crossing the limit.
    LastSigned(86400 - 5);
    EXPECT_EQ(Ask(asap), "0");
    EXPECT_EQ(answered->Value, Value::NotNeedRequest);
    EXPECT_EQ(count, 0);

    // One second past the day, so the request goes out. The server's 202 becomes the error
    // 320105-202, yet the status is Signed and there is no file to prepare.
    LastSigned(86401);
    EXPECT_EQ(Ask(asap), "320105-202");
    EXPECT_EQ(answered->Value, Value::Signed);
    EXPECT_FALSE(answered->PrepareFileToBeSigned());
    // The 202 counted as a signing at the present time. The second question is therefore answered
    // without a request, and the count stays at 1.
    EXPECT_EQ(Ask(asap), "0") << "nothing to sign, for a day";
    EXPECT_EQ(count, 1);
    // A stored time more than a day ahead doesn't hold the question back. Otherwise a clock that
    // once ran ahead would silence it until the real time had caught up.
    LastSigned(-86401);
    EXPECT_EQ(Ask(asap), "320105-202") << "the clock was ahead when it was last asked";
}

TEST_F(Agreements, AreReadAndSigned) {
    const JUXAgreementSigning module("kindly");
    // The null between the two agreements is passed over without failing the list. The second
    // entry has a null version and no innerVersion, which matters for what is sent on signing.
    body = R"({"error": {"code": 0}, "data": {"policies": [
        {"id": 7, "type": 3, "title": "", "typeLabel": "Three", "version": "2.0", "innerVersion": 3, "url": "u"},
        null, {"id": 8, "type": 1, "typeLabel": "One", "url": "", "version": null}]}})";
    EXPECT_EQ(Ask(module, true), "0");
    const auto file = answered->PrepareFileToBeSigned();
    ASSERT_TRUE(file);
    EXPECT_THAT(Types(*file), ElementsAre(3, 1));
    EXPECT_EQ(file->LocalizedTitle, "");
    // The given types come first in the order given, and the remaining ones follow. Type 2 has no
    // agreement here and leaves no gap, so {1, 2} turns 3, 1 into 1, 3.
    EXPECT_THAT(Types(*answered->PrepareFileToBeSigned({1, 2})), ElementsAre(1, 3));

    // Signs the same file at both calls, so the refusal and the acceptance below differ in nothing
    // but the server's answer.
    const auto sign = [&] {
        return Wait([&](auto answer) {
            module.Sign(file, {this, [=](const JUXError& error) { answer(error); }});
        });
    };
    body = R"({"error": {"code": 5}})";
    EXPECT_EQ(sign(), "320204-5");
    // Had the refused signature been recorded, this would be "0" without a request. Instead the
    // server is asked again and its code 5 comes back, now under the prefix 3201 of asking rather
    // than 3202 of signing.
    EXPECT_EQ(Ask(module, true), "320104-5") << "a refused signature is none";
    body = R"({"error": {"code": 0}})";
    EXPECT_EQ(sign(), "0");
    // Just the id and the two versions are sent. The null version stays null and the missing
    // innerVersion is sent as 0. The agreement of type 1 goes first, although file listed type 3
    // first when it was read.
    EXPECT_EQ(Field("policies"),
              R"([{"id":8,"version":null,"innerVersion":0},{"id":7,"version":"2.0","innerVersion":3}])");
    // The body still holds no data, which would fail as 320103-5001 if the server were asked.
    // Success here means that the accepted signature was remembered.
    EXPECT_EQ(Ask(module, true), "0");
    EXPECT_EQ(answered->Value, Value::NotNeedRequest);
}

TEST_F(Agreements, NameWhatFails) {
    JUXAgreementSigning module("asap");
    // Asks for the list directly, without the daily limit that InformAsap keeps. Its errors begin
    // with 3203.
    const auto list = [&] {
        return Wait([&](auto answer) {
            module.RequestAssignedAgreements(
                {this, [=](const JUXError& error, const auto&) { answer(error); }});
        });
    };
    EXPECT_EQ(Ask(module), "320103-5001") << "no data";
    EXPECT_FALSE(answered);
    EXPECT_EQ(list(), "320303-5001");
    status = 500;
    EXPECT_EQ(Ask(module), "320101-1001");
    status = 200;
    body = R"({"error": {"code": 0}, "data": []})";
    // Both calls must reach the server, so the count grows by 2. The two "0" codes are joined to
    // "00".
    const int before = count;
    EXPECT_EQ(list() + list(), "00");
    EXPECT_EQ(count, before + 2) << "an empty list isn't kept";

    // The failure's code alone picks the two digits after the prefix: 4000 makes 320102 of 3201,
    // and 5001 makes 320103, the same beginning as the answer without data above.
    const std::pair<int, const char*> cases[] = {{3000, "02"}, {4000, "02"}, {5000, "03"},
                                                 {5001, "03"}, {6000, "03"}, {304, "01"}};
    for (const auto& [failCode, end] : cases)
        EXPECT_EQ(FailureOf({.failCode = failCode}, "3201").code, std::string("3201") + end);
}

// Rating and reports

TEST_F(ServiceModules, TheConfigurationSaysHowToAskForARating) {
    body = R"({"error": {"code": 0}, "data": {"store": {"name": "S", "bundle_id": "b", "web_url": "w"}}})";
    // Every callback writes a text of its own, so told shows which of the four ran. It starts
    // empty for each question, and that is what the wait below looks at.
    const auto ask = [&](std::optional<JUXAppRatingStatus> mode) {
        std::string told;
        const JUXAppRating module(mode);
        module.RequestReview(
            {.onStarndardModeEnabled = {this,
                                        [&](const auto& rating) {
                                            told = "standard " + rating.distributorAppStore.Name;
                                        }},
             .onMinimizedModeEnabled = {this,
                                        [&](const auto& rating) {
                                            told = "minimized " + rating.distributorAppStore.WebURL;
                                        }},
             .onDisabled = {this, [&](const auto& given) { told = given ? "disabled" : "unknown"; }},
             .onError = {this, [&](const JUXError& error) { told = error.GetReadableUniqueCode(); }}});
        FramesUntil([&] { return !told.empty(); });
        return told;
    };
    EXPECT_EQ(ask(std::nullopt), "unknown");
    EXPECT_EQ(ask(JUXAppRatingStatus{JUXAppRatingMode::Disable}), "disabled");
    // Neither a missing nor a disabled mode needs the store's data, so no request may have gone
    // out so far.
    EXPECT_EQ(count, 0);
    EXPECT_EQ(ask(JUXAppRatingStatus{JUXAppRatingMode::Standard}), "standard S");
    EXPECT_EQ(received.path, "/appdist/1001");
    // The mode with the value 3 leads to the minimized callback. It asks for the same data as the
    // standard one, here told by web_url instead of name.
    EXPECT_EQ(ask(JUXAppRatingStatus{static_cast<JUXAppRatingMode>(3)}), "minimized w");
    body = R"({"error": {"code": 0}})";
    // The first hyphen separates and the second belongs to the number: the code is -1, told when
    // the answer has no store data.
    EXPECT_EQ(ask(JUXAppRatingStatus{JUXAppRatingMode::Standard}), "330102--1");
}

TEST_F(ServiceModules, ReportsAreSigned) {
    const JUXInGameReporting module;
    const JUXRuleViolation violation{.JUXID = "7", .nickname = "Bo", .content = "a & b"};
    const auto report = [&](const JUXRuleViolation& what) {
        return Wait([&](auto answer) { module.Report(what, {this, [=](const JUXError& e) { answer(e); }}); });
    };
    EXPECT_EQ(report(violation), "0");
    // The hashed text lists the parameters in alphabetical order with their values unescaped, so
    // "a & b" keeps its blanks and its ampersand. Kim is the reporting player and Bo the reported
    // one. The juxid and the timestamp are taken from the request, as the module fills them in.
    EXPECT_EQ(Field("sign"), MD5Helper::GetMd5String("content=a & b&game_id=1001&juxid=" + Field("juxid") +
                                                     "&nickname=Kim&"
                                                     "target_juxid=7&target_nickname=Bo&timestamp=" +
                                                     Field("timestamp") + "&type_id=1"));
    body = R"({"error": {"code": 3}})";
    EXPECT_EQ(report(violation), "330104-3");

    // An empty content or an unnamed reporter is refused by an exception from Report itself,
    // before anything is sent. Wait is left at once, and the count must not change.
    const int before = count;
    JUXRuleViolation empty = violation;
    empty.content = "";
    EXPECT_THROW(report(empty), std::invalid_argument);
    TestProvider::game.name = "";
    EXPECT_THROW(report(violation), std::invalid_argument);
    // The game is shared by the tests, so its name has to be put back. The checks above are EXPECT
    // and not ASSERT, which would leave the test before this line.
    TestProvider::game.name = "Kim";
    EXPECT_EQ(count, before);
}

// Real names

TEST_F(ServiceModules, RealNamesAreReadAsFarAsTheyGo) {
    using State = JUXRealNameVerificationState;
    const RealNameVerificationService service(JUXConfigurationManager::SharedInstance().GetConfiguration());
    std::optional<JUXRealNameVerificationResult> result;
    const auto ask = [&](const std::string& answer) {
        body = answer;
        return Wait([&](auto done) {
            service.RequestState("key-secret", "7", "1001",
                                 {this, [&, done](const JUXError& error, const auto& told) {
                                      // The result is stored before done ends the wait. done is
                                      // captured by value, since it is a parameter of the
                                      // enclosing lambda and the answer comes after that has
                                      // returned.
                                      result = told;
                                      done(error);
                                  }});
        });
    };
    // A state that isn't known is no error: 5 reads as Unknow, and without is_adult the player
    // isn't taken for a minor.
    EXPECT_EQ(ask(R"({"error": {"code": 0}, "data": {"state": 5}})"), "0");
    EXPECT_EQ(result->State, State::Unknow);
    EXPECT_FALSE(result->IsMinor);
    EXPECT_EQ(received.path, "/api/v1/get-verify-state/key-secret/7/1001");
    EXPECT_EQ(ask(R"({"error": {"code": 0}, "data": {"state": -1, "is_adult": 0, "juveniles_level": 2,
                      "name": "Bo", "idcard": "1"}})"),
              "0");
    EXPECT_EQ(result->State, State::Unauthorized);
    EXPECT_TRUE(result->IsMinor);
    EXPECT_EQ(result->JuvenilesLevel, JUXJuvenilesLevel::Level2);
    EXPECT_EQ(result->Name + result->IDCard, "Bo1");

    // The server's own code 3 follows 290101, and the earlier result gives way to an empty one. An
    // answer that isn't JSON gets 290104-301.
    EXPECT_EQ(ask(R"({"error": {"code": 3}})"), "290101-3");
    EXPECT_FALSE(result);
    EXPECT_EQ(ask("<html>"), "290104-301");
    status = 500;
    // With status 500 and an empty body either ending is accepted; just the beginning 290103 is
    // fixed.
    EXPECT_THAT(ask(""), testing::AnyOf("290103-4000", "290103-6000"));
    EXPECT_FALSE(Logged("key-secret")) << "the key is a part of the path";
}

// Push messages

TEST_F(ServiceModules, ProvidersHearWhatChanges) {
    std::string told;
    // Makes a Java method that writes its name and arguments into told, closed by a semicolon. The
    // name is captured by value because the method is called long after note has returned.
    const auto note = [&](const char* name) {
        return std::pair<std::string, Java::Method>(name, [&, name](const Java::Object&, const auto& given) {
            told += name;
            for (const Java::Value& value : given)
                told += " " + value.Text();
            told += ";";
            return Java::Value();
        });
    };
    constexpr const char* providers[] = {"com.jux.sdk.push.JUXFCMPushNotification",
                                         "com.jux.sdk.push.JUXGeTuiPushNotification"};
    // A list leaves its elements where they were built, while a vector would have to move or copy
    // them as it grows.
    std::list<StandIn> classes;
    for (const char* name : providers)
        classes.emplace_back(
            Java::Class{name,
                        {{"sharedInstance", [=](const auto&, const auto&) { return Java::New(name); }},
                         note("initialize"),
                         note("uninitialize"),
                         note("SDKValueChanged"),
                         note("OnForciblyRegisterForNextTime")}});
    // Takes one module through its life. The last notification comes after Destroy, so any text
    // behind "uninitialize;" would mean that the module still listens.
    const auto live = [&](BasePushNotification& module) {
        told.clear();
        auto& center = JUXNotificationCenter::SharedInstance();
        module.Initialize();
        center.PostNotification({"GAMEID_CHANGED", std::string("1002")});
        center.PostNotification({"SESSION_EXPIRED"});
        module.Destroy();
        center.PostNotification({"SESSION_EXPIRED"});
        return told;
    };
    JUXFCMPushNotification fcm;
    // An expired session reaches this provider as a call for the next registration. The GeTui
    // module below gets the same notifications and passes on just the changed game.
    EXPECT_EQ(live(fcm),
              "initialize;SDKValueChanged gameId 1002;OnForciblyRegisterForNextTime;uninitialize;");
    JUXGeTuiPushNotification geTui;
    EXPECT_EQ(live(geTui), "initialize;SDKValueChanged gameId 1002;uninitialize;");
    JUXAPNSPushNotification apns;
    // This module calls neither of the Java classes, so nothing is noted.
    EXPECT_EQ(live(apns), "");
    EXPECT_TRUE(Logged("SDKValueChanged:gameId"));
}

// Translation

class Translation : public ServiceModules {
protected:
    std::string Translate(const std::string& text) {
        return Wait([&](auto answer) { module.TranslateText({text}, Succeeds(answer), Fails(answer)); });
    }
    template <class Answer>
    JUXTranslateSuccessDelegate Succeeds(Answer answer) {
        // Keeps the translations before it answers, and reports success as NoneError, so that Wait
        // returns "0" for it.
        return {this, [=, this](JUXTranslationSet told) {
                    set = told;
                    answer(JUXError::NoneError());
                }};
    }
    template <class Answer>
    JUXTranslateFailDelegate Fails(Answer answer) {
        return {this, [=](const JUXError& error, const auto&) { answer(error); }};
    }

    // One translator serves the whole test, so its languages last from one call to the next.
    JUXTranslator module;
    JUXTranslationSet set;
};

TEST_F(Translation, FindsOutTheLanguageUnlessItIsKnown) {
    module.SetTargetLanguage("en");
    // The second translation is one too many on purpose; the set must stop at the number of texts
    // sent.
    body = R"({"data": [{"t": "Good day", "l": "de"}, {"t": "more", "l": "de"}]})";
    EXPECT_EQ(Translate("Guten Tag"), "0");
    // With no source language set, source is empty and detect is 1, which leaves finding the
    // language to the server.
    EXPECT_EQ(Field("source") + "," + Field("target") + "," + Field("detect"), ",en,1");
    EXPECT_EQ(ParseJson(Field("texts")), Json::array({"Guten Tag"}));
    EXPECT_EQ(Field("timestamp").size(), 7u);
    const std::string key =
        SecretKeyHelper::Mix(JUXConfigurationManager::SharedInstance().GetConfiguration().SecretKey);
    // The signature is the hex HMAC-MD5 of the texts followed directly by the timestamp. Its key
    // is mixed from the configured SecretKey, and both fields are read from the request so that
    // the bytes match.
    EXPECT_EQ(Field("signature"), Crypto::ToHex(Crypto::HmacMd5(key, Field("texts") + Field("timestamp"))));
    const auto first = set.GetByIndex(0);
    ASSERT_TRUE(first);
    // The translation and its language come from the answer, while the source text is the one that
    // was sent.
    EXPECT_EQ(first->text + "," + first->sourceLanguage + "," + first->source.text, "Good day,de,Guten Tag");
    EXPECT_FALSE(set.GetByIndex(1)) << "only one text was sent";
    EXPECT_FALSE(set.GetByIndex(-1));

    // A known language turns detection off. The answer then names no language, and the one that
    // was set is filled in.
    module.SetSourceLanguage("fr");
    body = R"({"data": [{"t": "Good day"}]})";
    EXPECT_EQ(Translate("Bonjour"), "0");
    EXPECT_EQ(Field("detect"), "0");
    EXPECT_EQ(set.GetByIndex(0)->sourceLanguage, "fr");
}

TEST_F(Translation, NamedTextsKeepTheirBlanks) {
    module.SetSourceLanguage("en");
    body = R"({"data": {"title": {"t": "Eine neue Karte"}}})";
    EXPECT_EQ(Wait([&](auto answer) {
                  module.TranslateNamedTexts({{{"A new map"}, "title"}}, Succeeds(answer), Fails(answer));
              }),
              "0");
    // Each text travels under its name within an array, and the answer is an object with the same
    // names. Such translations are found in the map and have no index.
    EXPECT_EQ(Field("texts"), R"([{"title":"A new map"}])");
    EXPECT_EQ(set.map["title"].t, "Eine neue Karte");
    EXPECT_FALSE(set.GetByIndex(0));
}

TEST_F(Translation, NamesWhatFails) {
    // An error code may be a text, as "1" is here. An error that isn't an object, data without
    // translations and an answer that isn't JSON share the code 250103-302.
    const std::pair<const char*, const char*> cases[] = {{R"({"error": {"code": "1"}})", "250101-1"},
                                                         {R"({"error": 1})", "250103-302"},
                                                         {R"({"data": {}})", "250103-302"},
                                                         {"<html>", "250103-302"}};
    for (const auto& [answer, code] : cases) {
        body = answer;
        EXPECT_EQ(Translate("text"), code) << answer;
    }
    // Nothing is expected to listen on port 1, so the connection itself fails, which has the code
    // 250102-4000.
    Deployment::Override({{"hosts", {{"translation", "http://127.0.0.1:1"}}}});
    EXPECT_EQ(Translate("text"), "250102-4000");
}

// The help desk and the real-name panel

TEST_F(ServiceModules, ComponentsOfTheDeviceAskWhoPlays) {
    std::string told;
    // Notes the method and its last argument. back() needs at least one argument, so a call
    // without any would be undefined.
    const Java::Listener listener(this, [&](std::string_view method, const Java::Arguments& given) {
        told += std::string(method) + (given.back().IsNull() ? " null" : " " + given.back().Text()) + ";";
    });
    KWTybridHelper::KWTCompactProxy proxy{.gameId = "1001", .ssoToken = "old"};
    // The token is replaced after the proxy was built, and the page must get the new one.
    proxy.SetSSToken("new");
    proxy.getSSOTokenForWeb(listener);
    FramesUntil([&] { return !told.empty(); });
    EXPECT_EQ(told, "onComplete new;");

    // The callback object is gone at the end of this statement, so what it reports has to outlive
    // it until a later frame.
    KWTybridHelper::KWTUnreadMessageCountCallback{{this, [&](int count) { told = std::to_string(count); }}}
        .onResult(3);
    RealNameVerificationPanel::JUXVerificationPanelListenerAndroid{{this, [&] { told += " closed"; }}}
        .onClose();
    EXPECT_EQ(told, "onComplete new;") << "not on the component's own thread";
    // The two reports run here in the order they were made: the count replaces the text, then the
    // closing is added, which gives "3 closed".
    Frames(3);
    EXPECT_EQ(told, "3 closed");
}

TEST_F(ServiceModules, TheHelpDeskHasAHostForEachRegion) {
    // In TW the family decides between two names. For Solvane the other three centers each have a
    // name of their own.
    const std::tuple<IDC, Family, const char*> cases[] = {{IDC::TW, Family::Solvane, "help_second_family"},
                                                          {IDC::TW, Family::JUX, "help_tw"},
                                                          {IDC::SG, Family::Solvane, "help_sg"},
                                                          {IDC::EU, Family::Solvane, "help_eu"},
                                                          {IDC::SND, Family::Solvane, "help"}};
    for (const auto& [center, family, name] : cases) {
        Deployment::Override({{"hosts", {{name, "https://wanted.test"}}}});
        EXPECT_EQ(HelpServiceURLMatcher(center, family).URL(), "https://wanted.test") << name;
        // Gives this name another host before the next round, so a matcher that looked under an
        // earlier name wouldn't find the wanted address.
        Deployment::Override({{"hosts", {{name, "https://other.test"}}}});
    }
}

TEST_F(ServiceModules, TheHelpDeskOpensWithoutAToken) {
    JUXSession::QuickCreate(JUXConfigurationManager::SharedInstance().GetConfiguration(), JUXLoginType::Guest,
                            "1", "key", true, 0, "", "");
    const JUXURLBundle module;
    std::string address;
    // The address is handed over together with the error, so the page can open although no token
    // was had. Just the first six characters of the code are compared, which leaves open why the
    // token failed.
    EXPECT_EQ(Wait([&](auto answer) {
                  module.ServiceURL({this, [&, answer](const JUXError& error, const std::string& url) {
                                         address = url;
                                         answer(error);
                                     }});
              }).substr(0, 6),
              "340102");
    // sso_token stays in the address with an empty value, as does the language at its end.
    EXPECT_THAT(address, HasSubstr("/game/service/1001?mobile=1&login=1&sso_token=&dev_ver="));
    EXPECT_THAT(address, HasSubstr("&game_info=version:"));
    EXPECT_THAT(address, EndsWith("&l="));
}

}  // namespace
}  // namespace JUX
