/*
 * Pins the exact results of the SDK's small tools: stored values, escaping and signing, key
 * mixing, lenient JSON, dates, errors, versions, notifications and activity results. Settings,
 * deployment and the notification center are shared, so a test that changes the deployment or adds
 * observers to the center undoes it before it ends.
 */
#include <ctime>

#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/SdkTest.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/TextHelpers.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/JUXNotificationCenter.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"
#include "sdk/core/framework/configuration/JUXVersion.h"
#include "sdk/core/framework/configuration/SettingsFile.h"

namespace JUX {
namespace {

using testing::ElementsAre;

class SdkHelpers : public SdkTest {};

TEST_F(SdkHelpers, StoredValuesKeepTheirForms) {
    LocalStorage::WriteLong("long", -5);
    EXPECT_EQ(Settings::GetText("long"), "-5");
    EXPECT_EQ(LocalStorage::ReadLong("long"), -5);
    LocalStorage::WriteString("long", "12x");
    // A text must be a number as a whole; 12x isn't read as 12.
    EXPECT_EQ(LocalStorage::ReadLong("long"), 0);
    EXPECT_EQ(LocalStorage::ReadLong("never"), 0);
    LocalStorage::WriteInt("flag", 7);
    EXPECT_TRUE(LocalStorage::ReadBoolean("flag"));
    const std::string id = UIIDFactory::GetUIID();
    EXPECT_EQ(id.size(), 36u);
    // The id is made once and stored, so later calls give the same one.
    EXPECT_EQ(UIIDFactory::GetUIID(), id);
    EXPECT_EQ(Settings::GetText("jux.sdk.uiid"), id);
}

TEST_F(SdkHelpers, TextsAreEscapedAndSigned) {
    // The second argument chooses the form style: a blank becomes + and the colon is escaped. The
    // plus sign is escaped in both, since it could be read as a blank; hex digits are small, and é
    // is escaped byte by byte as UTF-8.
    EXPECT_EQ(URLEncodeHelper::EscapeURL("a b:c+d", false), "a%20b:c%2bd");
    EXPECT_EQ(URLEncodeHelper::EscapeURL("a b:c+d", true), "a+b%3ac%2bd");
    EXPECT_EQ(URLEncodeHelper::EscapeURL("é~\x7f\n-_.*()", false), "%c3%a9~%7f%0a-_.*()");
    EXPECT_EQ(IPHelper::LongToIp(0x7c0a80101), "192.168.1.1");
    EXPECT_EQ(TextToSign({{"b", "2"}, {"a", "1"}}), "a=1&b=2");
    // The values stay unescaped, and name, which has no value, comes last and keeps its equals
    // sign.
    EXPECT_EQ(TextToSign({{"nameLong", "1"}, {"name", std::nullopt}, {"Name", "x y"}}),
              "Name=x y&nameLong=1&name=");
    EXPECT_EQ(MD5Helper::GetMd5String("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST_F(SdkHelpers, KeysAreMixedFromTheDeploymentsValues) {
    // The four masks differ in length, 15 + 17 + 18 + 14 = 64 digits together, which a key of 66
    // digits exceeds. An odd number of digits fails as well, because digits are swapped in pairs.
    const Json mixer{
        {"distance", 1},
        {"mask", {std::string(15, 'f'), std::string(17, 'f'), std::string(18, 'f'), std::string(14, 'f')}}};
    const std::string usual = SecretKeyHelper::Mix("0123456789abcdef");
    Deployment::Override({{"mixer", mixer}});
    // Pairs swapped: 10 32; digits shifted: 21 43; the mask of f shifts to 0. "z" counts as the place before
    // 0.
    EXPECT_EQ(SecretKeyHelper::Mix("0123"), "2143");
    // Swapped to zf; z stands at -1 and moves to 0, and f goes round from 15 to 0.
    EXPECT_EQ(SecretKeyHelper::Mix("fz"), "00");
    EXPECT_THROW(SecretKeyHelper::Mix("123"), std::exception);
    EXPECT_THROW(SecretKeyHelper::Mix(std::string(66, '0')), std::exception);
    Deployment::Override(ReadSettingsFile().at("deployment"));
    EXPECT_EQ(SecretKeyHelper::Mix("0123456789abcdef"), usual);

    const std::string sealed = AESHelper::AESEncrypt("a text", usual);
    EXPECT_EQ(AESHelper::AESDecrypt(sealed, usual), "a text");
    const auto bytesOf = [](std::string_view text) {
        const auto* begin = reinterpret_cast<const std::byte*>(text.data());
        return AESHelper::Bytes(begin, begin + text.size());
    };
    EXPECT_EQ(AESHelper::AESEncrypt(bytesOf("a text"), bytesOf(usual)), bytesOf(Crypto::FromBase64(sealed)));
    EXPECT_THROW(AESHelper::AESDecrypt("broken", usual), std::exception);
}

TEST_F(SdkHelpers, JsonIsReadForgivingly) {
    const Json object =
        ParseJson(R"({"text": "a b", "number": "12", "null": null, "list": [1, "2", {}, 4], "none": []})");
    EXPECT_EQ(JObjectExtend::ToSimpleString(object["text"]), "\"ab\"");
    EXPECT_EQ(JObjectExtend::GetInt(object, "number"), 12);
    EXPECT_EQ(JObjectExtend::GetInt(object, "text"), 0);
    // A null that is present doesn't count; only a missing key does.
    EXPECT_FALSE(JObjectExtend::IsNull(object, "null"));
    EXPECT_TRUE(JObjectExtend::IsNull(object, "missing"));
    // Reading stops at the first entry that is no number, so the 4 behind it becomes 0 too. The
    // length stays 4.
    EXPECT_THAT(JObjectExtend::GetIntArray(object, "list").value(), ElementsAre(1, 2, 0, 0));
    EXPECT_THAT(JObjectExtend::GetStringArray(object, "list").value(), ElementsAre("1", "2", "", ""));
    EXPECT_FALSE(JObjectExtend::GetIntArray(object, "none"));
    EXPECT_EQ(JArrayExtend::GetString(object["list"], 9), "");
    EXPECT_FALSE(Logged("a b")) << "what can't be read isn't quoted";
}

TEST_F(SdkHelpers, DaysAreThoseOfTheCalendar) {
    const std::int64_t now = DateTimeHelper::GetNowTimeStamp();
    std::tm time = DateTimeHelper::GetDateTimeFromTimeStamp(now);
    const std::int64_t midnight = now - time.tm_hour * 3600 - time.tm_min * 60 - time.tm_sec;
    EXPECT_FALSE(DateTimeHelper::IsMorrow(midnight));
    // Ten seconds before midnight is already the day before, however little time has passed; 26
    // hours before is two days back and no longer counts.
    EXPECT_TRUE(DateTimeHelper::IsMorrow(midnight - 10));
    EXPECT_FALSE(DateTimeHelper::IsMorrow(midnight - 86400 - 7200));
    EXPECT_FALSE(DateTimeHelper::DoesExceedOneNaturalDay(now));
    EXPECT_TRUE(DateTimeHelper::DoesExceedOneNaturalDay(midnight - 10));
    // This is 04:00 UTC on July 1. Five hours less is 23:00 on June 30, while summer time would
    // give midnight.
    EXPECT_EQ(JUXEasternStandardTime::InitWithTimestampOfSecond(1688184000).StringValue,
              "2023-06-30 23:00:00")
        << "no daylight saving";
}

TEST_F(SdkHelpers, ErrorsNameTheirCause) {
    const JUXError::CodeMap codes{{"3000", "110202"}, {"4000", "110202"}, {"6000", "110203"}};
    struct {
        const char* old;
        const char* readable;
        const char* situation;
    } cases[] = {{"4000", "110202-4000", "32"}, {"6000", "110203-6000", "20"}, {"906", "110201-906", "10"}};
    for (const auto& one : cases) {
        // 906 isn't in the map and takes the last argument as its code; the old code follows the
        // hyphen either way.
        const JUXError error = JUXError::Instantiated(JUXError::Error(one.old), codes, "110201");
        EXPECT_EQ(error.GetReadableUniqueCode(), one.readable);
        EXPECT_EQ(error.situation, one.situation);
    }
    EXPECT_EQ(JUXError::Instantiated("110104", "10", 1001).GetReadableUniqueCode(), "110104-1001");
    JUXError none = JUXError::NoneError();
    EXPECT_EQ(none.GetReadableUniqueCode(), "0");
    ErrorHelper::InstanceJUXExceptionFromJUXError(&none);
    EXPECT_EQ(none.GetReadableUniqueCode(), "0-0");
    EXPECT_EQ(JUXError::Error("").GetCodeInteger(), 0);
    EXPECT_TRUE(JUXError::Error("").IsOccurred());
}

TEST_F(SdkHelpers, VersionsAreWrittenShortly) {
    EXPECT_EQ(VantleVersion::GetVersion().GeneralName(), "0.2.0-beta.1.1");
    std::map<std::string, std::string> fields{{"major", "1"},  {"minor", "0"},
                                              {"patch", "0"},  {"pre_release", "Beta 3"},
                                              {"build", "42"}, {"update", "2"}};
    const JUXVersion version(fields);
    EXPECT_EQ(version.GeneralName(), "1.0.0-beta.3+42 with SU2");
    EXPECT_EQ(JUXVersion::CompactPreRelease("Beta 3 b"), "Beta 3 b");
    fields["minor"] = "2a";
    EXPECT_THROW(JUXVersion{fields}, std::exception);
}

TEST_F(SdkHelpers, ObserversMayComeAndGoWhileTheyAreTold) {
    auto& center = JUXNotificationCenter::SharedInstance();
    std::string told;
    auto owner = std::make_unique<Tracked>();
    const INotificationObserver late(this, [&](const JUXNotification&) { told += "late "; });
    // Changes the list in the middle of a round: late joins from the next round on, and gone is
    // never told because its owner has ended. Adding first or late again has no effect.
    const INotificationObserver first(this, [&](const JUXNotification& notification) {
        told += notification.GetObject<std::string>() + " ";
        center.AddObserver("test", late);
        owner.reset();
    });
    center.AddObserver("test", first);
    center.AddObserver("test", first);
    center.AddObserver("test", {owner.get(), [&](const JUXNotification&) { told += "gone "; }});
    center.PostNotification({"test", std::string("one")});
    EXPECT_EQ(told, "one ");
    center.PostNotification({"test", std::string("two")});
    EXPECT_EQ(told, "one two late ");
    const INotificationObserver broken(this, [](const JUXNotification&) { throw std::runtime_error("ill"); });
    // late is taken out and added again so that broken stands before it; otherwise the failure
    // couldn't keep anything from late.
    center.RemoveObserver("test", late);
    center.AddObserver("test", broken);
    center.AddObserver("test", late);
    told.clear();
    EXPECT_NO_THROW(center.PostNotification({"test", std::string("three")}));
    EXPECT_EQ(told, "three late ") << "one that fails takes nothing from the others";
    center.RemoveObserver("test", broken);
    // Set to a known text so that a call in the last round would show. The center is shared and
    // the observers use this test's locals, so they must be gone by the end.
    told = "one two late ";
    center.RemoveObserver("test", first);
    center.RemoveObserver("test", late);
    center.RemoveObserver("test", late);
    center.PostNotification({"test"});
    EXPECT_EQ(told, "one two late ");
}

TEST_F(SdkHelpers, ActivityResultsComeThroughTheDispatcher) {
    int code = 0;
    KestrelPlayer::SetActivityResultListener(
        {this, [&](int requestCode, int, const Java::Object& intent) { code = intent ? requestCode : 0; }});
    Java::Call("com.jux.sdk.account.juxpassport.JUXPassportHelper", "enterWeb", 16641);
    // The result waits for a frame and isn't told from inside the call.
    EXPECT_EQ(code, 0);
    Frames(3);
    EXPECT_EQ(code, 16641);
}

}  // namespace
}  // namespace JUX
