/*
 * Checks the reading of web pages as plain lines of text, the addresses their links lead to, and
 * the life of the window that shows them. The first tests call ReadPage and Web::Follow directly,
 * while WebWindow opens UIWebview and watches whether a WebView exists below the UI manager.
 */
#include <gmock/gmock.h>

#include "engine/web/Web.h"
#include "ui/Shown.h"
#include "ui/web/PageText.h"
#include "ui/web/UIWebview.h"
#include "ui/web/WebView.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> Lines(std::string_view html) {
    std::vector<std::string> lines;
    // The kind picks the mark before the text: 0 gives '-', 1 '*', 2 a space and 3 '>'. The + 1
    // makes room for -1, which gives '?'.
    for (const auto& line : ReadPage(html).lines)
        lines.push_back("?-* >"[static_cast<int>(line.kind) + 1] + line.text + line.address);
    return lines;
}

TEST(WebPages, AreReadAsTexts) {
    const PageText page = ReadPage("<html><head><TITLE>A &amp; B</title><style>p {}</style></head><body>");
    EXPECT_EQ(page.title, "A & B");
    EXPECT_THAT(
        Lines("<h1>One</h1><p>Two \n words<br>three<li>four</li><a class=x href='/five?a=1&amp;b'>Five</a>"),
        ElementsAre("-One", "*Two words", "*three", " four", ">Five/five?a=1&b"));
    // Escaped brackets become text and not tags, and an entity that isn't known stays as written.
    EXPECT_THAT(
        Lines("&lt;p&gt; &#228;&#x1F98A; &nonsense; a&b<!-- <p>not this --> <script>nor this</script>"),
        ElementsAre("*<p> ä🦊 &nonsense; a&b"));
    for (const char* broken : {"", "<", "<p", "<a href=", "<!-- ", "<script>", "&", "<a href=\"x"})
        EXPECT_THAT(Lines(broken), testing::SizeIs(testing::Le(1u))) << broken;
}

TEST(WebPages, NoMoreIsShownThanAPersonReads) {
    // Ten million letters go in, and reading stops somewhere between 100,000 and 200,000.
    std::string endless;
    for (int i = 0; i < 1000; ++i)
        endless += "<p>" + std::string(10'000, 'a');
    std::size_t length = 0;
    for (const std::string& line : Lines(endless))
        length += line.size();
    EXPECT_GT(length, 100'000u);
    EXPECT_LT(length, 200'000u);
}

TEST(WebPages, LinksLeadToOtherPages) {
    // A bare name replaces the page's last part and its query, a leading slash the whole path.
    // Schemes other than the web's give an empty address.
    const struct {
        const char *link, *leadsTo;
    } cases[] = {{"guide", "https://a.org/page/guide"},
                 {"/x?b=2", "https://a.org/x?b=2"},
                 {"http://b.org/", "http://b.org/"},
                 {"javascript:alert(1)", ""},
                 {"file:///etc/passwd", ""},
                 {"", ""}};
    for (const auto& [link, leadsTo] : cases)
        EXPECT_EQ(Web::Follow("https://a.org/page/news?key=1", link), leadsTo) << link;
}

struct WebWindow : ShownWindows {
    // Null when no page is open.
    static WebView* Page() { return UIManager::instance()->object->GetBelow<WebView>(); }
};

TEST_F(WebWindow, GoesWithItsPage) {
    UIManager::OpenUI<UIWebview>(std::string());
    Run(30);
    EXPECT_FALSE(UIManager::IsShow<UIWebview>()) << "no address";
    EXPECT_FALSE(Page());

    UIManager::OpenUI<UIWebview>(std::string("http://127.0.0.1:1/page?key=secret"));
    Run(5);
    ASSERT_TRUE(Page());
    // The address's query may hold a key, so it must not turn up in the log.
    for (const std::string& line : log)
        EXPECT_EQ(line.find("secret"), line.npos) << line;
    UIManager::CloseUI<UIWebview>();
    Run(2);
    EXPECT_FALSE(Page());

    UIManager::OpenUI<UIWebview>(std::string("http://127.0.0.1:1/"));
    Run(2);
    ASSERT_TRUE(Page());
    // The page itself is told not to close; the window closes instead and takes the page with it.
    EXPECT_FALSE(Page()->shouldClose(*Page()));
    Run(2);
    EXPECT_FALSE(UIManager::IsShow<UIWebview>());
    EXPECT_FALSE(Page());
}

}  // namespace
