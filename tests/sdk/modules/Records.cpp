/*
 * Tests how access keys are kept on disk: one real record lies among four decoys in numbered
 * files, and a seed made from the account's id chooses the real one. The first test uses the store
 * alone, the second the move of a plain key from the settings into such a record.
 */
#include "engine/system/Paths.h"
#include "sdk/modules/AccountTest.h"
#include "sdk/modules/account/SensitiveInformation.h"

namespace JUX {
namespace {

std::string Slot(int slot, const std::string& id = "_test") {
    return "VITAL" + std::to_string(slot) + id;
}

TEST(AccountRecords, HideAmongTheirLikes) {
    EXPECT_EQ(SensitiveInformationObfuscator::GenerateIndex("abc"), 4);
    SensitiveInformationObfuscator store(Paths::Data().string(), "_test");
    for (int slot = 0; slot < 5; ++slot)
        Files::Delete(Slot(slot));
    // Without a seed there is no slot to choose, so the write is refused and leaves no file
    // behind.
    EXPECT_FALSE(store.Write({"key", std::nullopt})) << "nobody's record";
    EXPECT_FALSE(Files::Read(Slot(0)));

    store.SetIndexSeed("abc");
    ASSERT_TRUE(store.Write({"the-key", "the-token"}));
    EXPECT_EQ(store.Read().accessKey, "the-key");
    EXPECT_EQ(store.Read().SSOTokenData, "the-token");
    // Slot 4 holds the real record, as the index of "abc" is 4. Size and padding must not set it
    // apart from the others.
    const std::string record = Files::Read(Slot(4)).value();
    for (int slot = 0; slot < 4; ++slot) {
        const std::string decoy = Files::Read(Slot(slot)).value();
        EXPECT_EQ(decoy.size(), record.size());
        EXPECT_EQ(decoy.find('='), record.find('=')) << "the ending must not tell";
    }
    // Writing without a token removes the earlier one instead of keeping it.
    ASSERT_TRUE(store.Write({"the-key", std::nullopt}));
    EXPECT_FALSE(store.Read().SSOTokenData);

    store.SetIndexSeed("another");
    EXPECT_EQ(store.Read().accessKey, "") << "a decoy";
    store.SetIndexSeed("abc");
    EXPECT_EQ(store.Read().accessKey, "the-key");
    // Slot 2 is only a decoy, yet its absence makes the whole read come back empty.
    Files::Delete(Slot(2));
    EXPECT_EQ(store.Read().accessKey, "") << "one file is missing";
}

TEST_F(AccountTest, AnOlderPlainKeyMovesIntoTheRecordOnceItIsWritten) {
    constexpr const char* plainKey = "jux.sdk.account.accesskey";
    Settings::SetText("jux.sdk.account.login.type", "guest");
    Settings::SetText("jux.sdk.account.juxid", "12345");
    Settings::SetText(plainKey, "old-key");
    // The slot after the real one, wrapping round: if the real index were 4, this would be 0.
    const std::string decoy = Slot((SensitiveInformationObfuscator::GenerateIndex("12345") + 1) % 5, "");
    const std::filesystem::path blocked = Files::PathOf(decoy);
    // A directory with something in it takes the file's place, so writing the set of records
    // fails. The plain key must then stay in the settings.
    std::filesystem::create_directories(blocked / "full");
    EXPECT_EQ(JUXSession::RestoreAsCurrent(Configuration())->GetAccesskey(), "old-key");
    EXPECT_EQ(Settings::GetText(plainKey), "old-key") << "the only copy";

    std::filesystem::remove_all(blocked);
    EXPECT_EQ(JUXSession::RestoreAsCurrent(Configuration())->GetAccesskey(), "old-key");
    EXPECT_EQ(Settings::GetText(plainKey), "");
    const std::string before = Files::Read(decoy).value();
    EXPECT_EQ(JUXSession::RestoreAsCurrent(Configuration())->GetAccesskey(), "old-key");
    EXPECT_EQ(Files::Read(decoy), before) << "a restore writes no record";

    // A plain key is left behind again, but another account logs in. The next start must not take
    // it for that account's key.
    Settings::SetText(plainKey, "old-key");
    EXPECT_EQ(LogIn(JUXLoginType::Facebook), "LOGINED 0");
    EXPECT_EQ(Start(), "LOGINED 0");
    EXPECT_NE(session->GetAccesskey(), "old-key") << "it was another account's";
    EXPECT_FALSE(Logged("old-key"));
}

}  // namespace
}  // namespace JUX
