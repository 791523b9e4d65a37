/*
 * Checks the helpers that stand between the engine and the system: ciphers, shared libraries,
 * number and Unicode conversion, and the device. The conversions are compared with known results
 * and then given input they must refuse. Tests that change environment variables do so in a child
 * process, and the browser test hears back from it through a file. Events from SDL are handed on
 * when Arrivals runs, so that test pushes one and then runs the arrivals itself.
 */
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/time/Arrivals.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Library.h"
#include "engine/system/NumberIn.h"
#include "engine/system/OwnProcess.h"
#include "engine/system/Unicode.h"
#include "engine/system/ciphers/Crypto.h"

namespace {

using namespace Crypto;

TEST(Crypto, GivesThePublishedResults) {
    const std::string key = FromHex("2b7e151628aed2a6abf7158809cf4f3c");
    const std::string block = FromHex("6bc1bee22e409f96e93d7e117393172a");
    const std::string fox = "The quick brown fox jumps over the lazy dog";
    // The AES result is cut to its first 16 bytes because the published value covers a single
    // block, while the function returns more than that for a full block.
    const std::pair<std::string, std::string> cases[] = {
        {Md5("abc"), "900150983cd24fb0d6963f7d28e17f72"},
        {Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad"},
        {HmacMd5("key", fox), "80070713463e7749b90c2dc24911e275"},
        {HmacSha1("key", fox), "de7c9b85b8b78aa6bc8a7a36f70a90701c9db4d9"},
        {HmacSha256("key", fox), "f7bc83f430538424b13298e6aa6fb143ef4d59a14946175997479dbc2d1a3cd8"},
        {HmacSha256("", ""), "b613679a0814d9ec772f95d778c35fc5ff1697c493715653c6c712144292c5ad"},
        {EncryptAesEcb(key, block).substr(0, 16), "3ad77bb40d7a3660a89ecaf32466ef97"}};
    for (const auto& [result, expected] : cases)
        EXPECT_EQ(ToHex(result), expected);
}

TEST(Crypto, DeciphersOnlyWithTheRightKey) {
    // The three key sizes of AES. The texts have 0, 5, 16 and 28 bytes, so they lie below, on and
    // beyond the edge of a block.
    for (const std::size_t length : {16, 24, 32}) {
        const std::string key = RandomBytes(length);
        for (const std::string plain : {"", "short", "exactly 16 bytes", "somewhat longer than a block"}) {
            EXPECT_EQ(DecryptAesEcb(key, EncryptAesEcb(key, plain)), plain);
            std::string sealed = EncryptAesGcm(key, plain);
            EXPECT_EQ(DecryptAesGcm(key, sealed), plain);
            EXPECT_THROW(DecryptAesGcm(RandomBytes(length), sealed), std::runtime_error);
            // One flipped bit is enough for GCM to reject the message. This comes last because it
            // spoils the sealed text for the checks above.
            sealed.back() ^= 1;
            EXPECT_THROW(DecryptAesGcm(key, sealed), std::runtime_error);
        }
    }
    // Five bytes can't hold a nonce and a tag, so this has to be refused before anything is
    // deciphered. Bad data gives a runtime_error, while a key of 19 bytes is the caller's mistake
    // and gives an invalid_argument.
    EXPECT_THROW(DecryptAesGcm(std::string(16, 'k'), "short"), std::runtime_error);
    EXPECT_THROW(EncryptAesEcb("a key of odd length", "x"), std::invalid_argument);
}

TEST(Crypto, ReadsAndWritesBase64) {
    // The last text needs its length given, since it starts with a zero byte. Its bits 00 ff 00
    // split into the sixes 0, 15, 60 and 0, which are A, P, 8 and A.
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xff\0", 3), "AP8A"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    // Wrong are a missing or surplus "=", padding before the end, a length that isn't a multiple
    // of four, and a character outside the alphabet.
    for (const char* wrong : {"Zg=", "Z===", "Zg==Zg==", "Z=9v", "Zm9", "Zm*v", "===="})
        EXPECT_THROW(FromBase64(wrong), std::runtime_error) << wrong;
}

TEST(Library, FindsFunctions) {
    const Library maths("libm.so.6");
    EXPECT_EQ(maths.Find<double(double)>("floor")(2.5), 2);
    EXPECT_THROW(maths.Find<void()>("no_such_function"), std::runtime_error);
    // Written out instead of EXPECT_THROW because the message matters too: it has to name the file
    // that was looked for. FAIL is reached if the constructor doesn't throw.
    try {
        Library missing("nowhere");
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("libnowhere.so"));
    }
}

TEST(NumberIn, ReadsATextThatIsNothingElse) {
    EXPECT_EQ(NumberIn<int>("-12"), -12);
    EXPECT_EQ(NumberIn<std::uint32_t>("ff", 16), 255u);
    EXPECT_EQ(NumberIn<float>("2.5"), 2.5f);
    // Spaces, a plus sign and trailing characters are refused, and so is 99999999999, which is
    // beyond the 2147483647 that an int can hold.
    for (const char* text : {"", "12a", " 12", "12 ", "+12", "1.5", "99999999999"})
        EXPECT_EQ(NumberIn<int>(text), std::nullopt) << text;
    // A negative text must not wrap round to 4294967295.
    EXPECT_EQ(NumberIn<std::uint32_t>("-1"), std::nullopt);
}

TEST(Unicode, KnowsItsCharacters) {
    // 0xD800 is half of a surrogate pair and 0x110000 lies just past the last code point,
    // 0x10FFFF. Both still get a category instead of an error.
    const std::pair<char32_t, const char*> cases[] = {{U'A', "Lu"}, {U'村', "Lo"},     {U'_', "Pc"},
                                                      {U'7', "Nd"}, {U'\u2603', "So"}, {0xD800, "Cs"},
                                                      {U' ', "Zs"}, {0x110000, "Cn"}};
    for (const auto& [character, category] : cases)
        EXPECT_EQ(Unicode::Category(character), category);
    // A byte that can't occur in UTF-8 becomes the replacement character, and so does a lone
    // surrogate on the way back.
    EXPECT_EQ(Unicode::FromUtf8("a村😀\xff"), U"a村😀\uFFFD");
    EXPECT_EQ(Unicode::ToUtf8(U"a村😀"), "a村😀");
    EXPECT_EQ(Unicode::ToUtf8(std::u32string(1, 0xD800)), "\uFFFD");
    EXPECT_EQ(Unicode::LowerCase("ÄBC村"), "äbc村");
}

TEST(Device, OpensWebPagesOnlyAndWithoutAShell) {
    const auto browser = Files::PathOf("browser/xdg-open");
    // Stands in for the browser's opener and notes its first argument. It writes to one name and
    // then renames, so the waiting test never reads half an address.
    Files::Replace("browser/xdg-open",
                   "#!/bin/sh\nprintf %s \"$1\" > \"$0.new\"\nmv \"$0.new\" \"$0.asked\"\n");
    std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
    // Full of characters that a shell would act on. They arrive unchanged only if the address is
    // handed over as a plain argument.
    const std::string address = "https://example.com/?a=1&b=$(id);\"'`id`";
    RunInOwnProcess([&] {
        // The folder goes in front of the old PATH, so this script is found before an installed
        // one.
        setenv("PATH", (browser.parent_path().string() + ":" + std::getenv("PATH")).c_str(), 1);
        for (const char* refused : {"file:///etc/passwd", "--help", "", "javascript:x", "/bin/sh"})
            EXPECT_FALSE(Device::OpenAddress(refused)) << refused;
        EXPECT_TRUE(Device::OpenAddress(address));
    });
    // The script may still be running when the child process has ended, so this waits for its
    // file, for about 5 seconds at most.
    for (int wait = 0; wait < 500 && !Files::Read("browser/xdg-open.asked"); ++wait)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(Files::Read("browser/xdg-open.asked"), address);
}

TEST(Device, KnowsLocalTime) {
    RunInOwnProcess([] {
        // In a TZ text the sign is reversed: -5:30 lies east of Greenwich. 22:13 UTC plus 5:30 is
        // 03:43 on the next day, the 15th.
        setenv("TZ", "XXX-5:30", 1);
        tzset();
        const std::tm time = Device::LocalTime(1'700'000'000);  // 2023-11-14 22:13:20 UTC
        EXPECT_EQ(time.tm_mday, 15);
        EXPECT_EQ(time.tm_hour, 3);
        EXPECT_EQ(time.tm_min, 43);
    });
}

TEST(Device, TellsOfLowMemory) {
    int told = 0;
    const Tracked listener;
    Device::LowMemory().Add({&listener, [&] { ++told; }});
    // The event queue has to exist before something is pushed to it. The call at the end of the
    // test balances this one.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    SDL_Event event{.type = SDL_APP_LOWMEMORY};
    SDL_PushEvent(&event);
    // Pushing the event calls no handler yet. That happens in Arrivals::Run, on the thread that
    // runs it.
    EXPECT_EQ(told, 0);
    Arrivals::Run();
    EXPECT_EQ(told, 1);
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

}  // namespace
