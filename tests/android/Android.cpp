/*
 * Checks the calls by name into Java classes, the rewarded advert and the purchases in the shop.
 * Sign-in, adverts and purchases deliver their results later, so a test starts something, lets
 * Arrivals::Run() hand over what is waiting, and then looks at what has come. Callbacks are tied
 * to a Tracked owner. The Payments fixture puts its own question in place of the usual one and
 * keeps the answer's callback, so that a test decides when and how the player answers.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "android/Configuration.h"
#include "android/Java.h"
#include "android/Payment.h"
#include "android/RewardedAd.h"
#include "common/Receipts.h"
#include "engine/core/time/Arrivals.h"
#include "engine/system/ciphers/ProtectedStore.h"

namespace {

using testing::ElementsAre;

TEST(Java, ReportsWhatIsMissing) {
    EXPECT_THROW(Java::Call("com.notch.info.NotchManager", "IsOK"), Java::Exception);
    EXPECT_THROW(Java::Call("com.jux.kestrel.AppInfoHelper", "noSuchMethod"), Java::Exception);
    EXPECT_THROW(Java::Call("com.jux.kestrel.FileHelper", "getFileSize"), Java::Exception);
    EXPECT_THROW(Java::Call("com.jux.kestrel.FileHelper", "getFileSize", "/etc/passwd"), Java::Exception);
    // Int() is part of the expression: a version name that isn't a number has to throw here rather
    // than become some number.
    EXPECT_THROW(Java::Call("com.jux.kestrel.AppInfoHelper", "getAppVersionName").Int(), Java::Exception);
}

TEST(Java, TheDeviceKeepsItsId) {
    // Every question goes to a new object, so the second ID can't come from a field of the first.
    const auto ask = [] {
        return Java::New("com.jux.sdk.deviceid.JUXDeviceIdCreater")->Call("create", false).Text();
    };
    const std::string id = ask();
    EXPECT_EQ(id.size(), 36u);
    ProtectedStore::Load();
    EXPECT_EQ(ask(), id);
}

TEST(Java, DeciphersTheConfiguration) {
    const std::string decipherer = "com.jux.sdk.service.request.JUXServerListDecryptUtilsWrapper";
    // Enciphered here in C++ and deciphered through the Java class, so both sides have to agree on
    // key and format.
    const std::string sent = EncipherConfiguration("{\"flags\": 1}");
    EXPECT_EQ(Java::Call(decipherer, "decrypt", sent).Text(), "{\"flags\": 1}");
    EXPECT_THROW(Java::Call(decipherer, "decrypt", "not enciphered"), Java::Exception);
}

TEST(Java, SignsInThroughTheActivity) {
    const Tracked owner;
    std::string token;
    Java::CurrentActivity()->Call(
        "setActivityResultListener",
        Java::Listener(&owner, [&](std::string_view method, const Java::Arguments& given) {
            // These checks count for something because the token is looked at in the end: without
            // a call of the listener it would stay empty.
            EXPECT_EQ(method, "onActivityResult");
            // The request code given to enterWeb below comes back as the first argument.
            EXPECT_EQ(given.at(0).Int(), 16641);
            EXPECT_EQ(given.at(1).Int(), 16897);
            const Java::Object extras = given.at(2).AnObject()->Call("getExtras").AnObject();
            EXPECT_TRUE(extras->Call("getString", "KEY_EXCEPTION_CODE").IsNull());
            token = extras->Call("getString", "JUX_PASSPORT_TOKEN").Text();
        }));
    Java::Call("com.jux.sdk.account.juxpassport.JUXPassportHelper", "enterWeb", 16641, 1, "game", "secret",
               false, "2.3", "device", "install", "agent");
    EXPECT_EQ(token, "") << "never inside the call";
    Arrivals::Run();
    EXPECT_NE(token, "");
}

TEST(RewardedAd, TellsItsStoryInOrder) {
    const Tracked owner;
    std::vector<std::string> story;
    auto advert = std::make_unique<RewardedAd>("unit");
    const std::pair<const char*, Signal<> RewardedAd::*> notices[] = {{"loaded", &RewardedAd::loaded},
                                                                      {"failed", &RewardedAd::failedToShow},
                                                                      {"opening", &RewardedAd::opening},
                                                                      {"reward", &RewardedAd::earnedReward},
                                                                      {"closed", &RewardedAd::closed}};
    // The lambda copies the name because it runs long after this loop; the pointer leads to a
    // literal and stays valid.
    for (const auto& [name, notice] : notices)
        (advert.get()->*notice).Add({&owner, [&story, name = name] { story.push_back(name); }});
    // Showing before anything is loaded gives "failed", the first entry of the story.
    advert->Show();
    Arrivals::Run();
    advert->Load();
    EXPECT_FALSE(advert->IsLoaded());
    Arrivals::Run();
    advert->Show();
    Arrivals::Run();
    EXPECT_THAT(story, ElementsAre("failed", "loaded", "opening", "reward", "closed"));
    // The advert goes while its loading is still under way. The answer must then reach nobody, and
    // the story keeps its five entries.
    advert->Load();
    advert.reset();
    Arrivals::Run();
    EXPECT_EQ(story.size(), 5u);
}

class Payments : public testing::Test, public Tracked {
protected:
    Payments() {
        Forget();
        // The plus turns the lambda into a plain function pointer. It can't capture the fixture,
        // which is why what it writes to is static.
        before = Payment::SetQuestion(+[](const Payment::Order& order, Callback<void(bool)> answer) {
            asked.push_back(order.product);
            open = answer;
        });
        Payment::LoadProducts({{"gems", "$1"}}, {});
        Arrivals::Run();
    }
    // What is still waiting arrives before the receipts are removed, so a late purchase leaves
    // none to the next test.
    ~Payments() override {
        Payment::SetQuestion(before);
        Payment::LoadProducts({}, {});
        Arrivals::Run();
        Forget();
    }
    static void Forget() {
        for (const Receipt& receipt : Receipts::All())
            Receipts::Remove(receipt.number);
    }
    // 5 is the player and 201 the offer; both are found again in the receipt.
    void Buy(const std::string& product) {
        Payment::Buy({product, 5, 201}, {this, [this](Payment::End end) { ends.push_back(end); }});
    }
    void Answer(bool pays) {
        open(pays);
        Arrivals::Run();
    }

    static inline std::vector<std::string> asked;
    // The answer to the latest question. Another purchase replaces it, so a test that needs an
    // earlier one copies it first.
    static inline Callback<void(bool)> open;
    std::vector<Payment::End> ends;
    Payment::Question before;
};

TEST_F(Payments, OnlyWhatThePlayerAgreesToIsPaid) {
    using enum Payment::End;
    Buy("unknown");
    Buy("gems");
    // The second purchase of gems cancels the first, so ends holds Failed for the unknown product
    // and then Cancelled. Answering the first question after that must neither pay nor leave a
    // receipt.
    const auto first = open;
    Buy("gems");  // whoever has shown the first question has gone
    first(true);
    Arrivals::Run();
    EXPECT_THAT(ends, ElementsAre(Failed, Cancelled));
    EXPECT_EQ(Receipts::All().size(), 0u);
    Answer(true);
    Answer(true);
    EXPECT_THAT(ends, ElementsAre(Failed, Cancelled, Paid));
    ASSERT_EQ(Receipts::All().size(), 1u) << "a second answer counts for nothing";
    EXPECT_EQ(Receipts::All().front().offer, 201);
    EXPECT_EQ(Receipts::All().front().player, 5u);
}

TEST_F(Payments, WhatStaysOpenIsPaidAtTheNextStart) {
    // The purchase ends as Open although the player agrees, and its receipt stays open. Loading
    // the products again, as a start does, settles it.
    Payment::EndNext(Payment::End::Open);
    Buy("gems");
    Answer(true);
    EXPECT_THAT(ends, ElementsAre(Payment::End::Open));
    EXPECT_TRUE(Receipts::All().at(0).isOpen);
    Payment::LoadProducts({{"gems", "$1"}}, {});
    Arrivals::Run();
    EXPECT_FALSE(Receipts::All().at(0).isOpen);
}

}  // namespace
