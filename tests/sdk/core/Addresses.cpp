/*
 * Checks how the SDK picks its hosts: the order that a fetched rule gives, the hosts used when a
 * rule can't be read, and the addresses that the deployment's templates make. Rules remember a
 * good host in the settings, and the shared manager keeps the last rule it was told, so the steps
 * within a test build on each other.
 */
#include "sdk/core/SdkTest.h"
#include "sdk/core/framework/configuration/SettingsFile.h"
#include "sdk/core/service/ServiceURLBuilder.h"
#include "sdk/core/service/ServiceURLMatcher.h"

namespace JUX {
namespace {

using testing::ElementsAre;

class SdkAddresses : public SdkTest {
protected:
    // The deployment is shared by the whole process, so what a test overrides is put back from the
    // settings file.
    ~SdkAddresses() override { Deployment::Override(ReadSettingsFile().at("deployment")); }

    static ServerListModel Rule(const char* mode, const char* updatedAt) {
        return *CGIRuleParser::Parse(
            {{"secret_key", "not to be logged"},
             {"ums_rr", {{"prefixes", {"A", "B", "C"}}, {"mode", mode}, {"updated_at", updatedAt}}}});
    }
};

TEST_F(SdkAddresses, ARuleMayBeginWithTheHostThatAnsweredLastTime) {
    // Stores B with the mode and time of its rule. A later rule with both the same starts there
    // and goes round, B, C, A; another time, a mode in other letters or a host that isn't in the
    // list gives the plain order.
    Rule("pick-over", "7").SetPickPrefix("B");
    EXPECT_THAT(Rule("pick-over", "7").GetPickPrefix(), ElementsAre("B", "C", "A"));
    EXPECT_THAT(Rule("pick-over", "6").GetPickPrefix(), ElementsAre("A", "B", "C"));
    EXPECT_THAT(Rule("Pick-Over", "7").GetPickPrefix(), ElementsAre("A", "B", "C"));
    Settings::SetText("cgi_rule_config_pick_prefix", "D");
    EXPECT_THAT(Rule("pick-over", "7").GetPickPrefix(), ElementsAre("A", "B", "C"));

    ServerListModel general = Rule("general", "7");
    general.SetPickPrefix("C");
    // A general rule keeps just the picked host, and what the pick-over rule stored is gone.
    EXPECT_THAT(general.GetPickPrefix(), ElementsAre("C"));
    for (const char* key : {"_pick_prefix", "_sal_rule_mode", "_updated_at"})
        EXPECT_EQ(Settings::GetText(std::string("cgi_rule_config") + key), "") << key;
    EXPECT_FALSE(Logged("logged")) << "the configuration holds keys beside the rule";
}

TEST_F(SdkAddresses, BrokenRulesLeaveTheUsualHosts) {
    struct Record : JUXNotificationObject {
        std::string text;
        std::string GetTextData() const override { return text; }
    };
    Deployment::SetLocalService("here");
    const std::vector<std::string> usual(4, "http://here");
    auto& manager = ServiceURLBuilderManager::SharedInstance();
    const auto load = [&](const std::string& text) {
        const auto record = std::make_shared<Record>();
        record->text = text;
        manager.OnNotification({"", std::shared_ptr<const JUXNotificationObject>(record)});
        return manager.GetServiceUrlBuilder(RuleType::UMS, "").GetPrefixes();
    };
    // The list ends at the first entry that isn't a text, so C is lost too.
    EXPECT_THAT(load(R"({"ums_rr": {"prefixes": ["A", {}, "C"]}})"), ElementsAre("A"));
    EXPECT_THAT(load(""), ElementsAre("A")) << "nothing new";
    // Of these, plain http is kept only for the loopback address. In the fourth the host is
    // c.test, as what stands before the @ is a user name, and the fifth is a name that merely
    // begins with 127.
    EXPECT_THAT(load(R"({"ums_rr": {"prefixes": ["http://a.test", "https://b.test", "http://127.0.0.1:81",
                                                 "http://127.0.0.1@c.test", "HTTP://127.d.test"]}})"),
                ElementsAre("https://b.test", "http://127.0.0.1:81"))
        << "others could read the keys";
    for (const char* text : {"{}", "[]", "<html>", R"({"ums_rr": {}})", R"({"ums_rr": 1})"})
        EXPECT_EQ(load(text), usual) << text;
}

TEST_F(SdkAddresses, ServicesHaveTheirHosts) {
    Deployment::Override({{"domains", {{"main", "maker.test"}, {"mainland_china", "china.test"}}},
                          {"hosts",
                           {{"configuration", "https://one.{0}"},
                            {"configuration_standby", "https://two.{0}"},
                            {"configuration_second", "https://three.{0}"},
                            {"verification", "https://check.{0}"}}}});
    const auto url = [](int cdn) {
        return AppConfServiceURLMatcher({.CDN = static_cast<CDNType>(cdn)}).URL();
    };
    EXPECT_EQ(url(0), "https://one.maker.test");
    EXPECT_EQ(url(1), "https://two.maker.test");
    EXPECT_EQ(url(2), "https://three.maker.test");
    EXPECT_EQ(url(9), "https://one.maker.test");
    EXPECT_EQ(RealNameVerificationServiceURLMatcher().URLWithURI("/a?b"), "https://check.china.test/a?b");
    EXPECT_THROW(Deployment::Text("hosts.unknown"), std::runtime_error);
}

}  // namespace
}  // namespace JUX
