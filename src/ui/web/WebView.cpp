/*
 * Fetches a page, turns it into PageText and shows each line as a clone of one of four samples.
 * Load clears the old page, shows a notice and sends the request; HandleAnswer later fills in
 * title and lines and raises pageFinished. A click on a link calls Load again with the address it
 * leads to. _loading stands for the request under way, and _lines holds the clones to destroy
 * before the next page.
 */
#include "ui/web/WebView.h"

#include "common/WebLanguage.h"
#include "data/StringReader.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Template.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Text.h"
#include "engine/web/Web.h"
#include "ui/web/PageText.h"

COMPONENT(WebView);

void WebView::Bind(Binder& bind) {
    BIND_FIELDS(bind, toolbar, title, notice, page, heading, paragraph, entry, link);
    BIND_HANDLERS(bind, BtnClick_Done);
}

WebView* WebView::Make(Object& parent) {
    const auto widget = Assets::LoadNow<Template>("widgets/WebView");
    return widget ? widget->Make(&parent)->Get<WebView>() : nullptr;
}

// The anchors carry the whole frame and the offsets stay zero: {0.1, 0.2, 0.5, 0.5} spans from
// (0.1, 0.2) to (0.6, 0.7) of the parent.
void WebView::SetFrame(const Rect& frame) {
    UIRect& rect = *object->Rect();
    rect.SetAnchors({frame.x, frame.y}, {frame.x + frame.width, frame.y + frame.height});
    rect.SetOffsets({0, 0}, {0, 0});
}

void WebView::SetToolbar(bool shown) {
    toolbar->SetActive(shown);
}

void WebView::Load(const std::string& address) {
    constexpr std::int32_t onItsWay = 1800026;
    // Has to come before ShowNotice, as it hides the notice, and before _address and _loading get
    // their new values, as it resets both.
    CleanCache();
    ShowNotice(onItsWay);
    _address = address;
    // The answer is bound to this object, so resetting it drops an answer that comes too late for
    // its page.
    _loading = std::make_unique<Tracked>();
    Web::Get({.address = address,
              .headers = {{"Accept-Language", WebLanguage()}},
              .timeout = 20,
              .isSecret = true},
             {_loading.get(), [this](const WebAnswer& answer) { HandleAnswer(answer); }});
}

void WebView::CleanCache() {
    _loading.reset();
    _address.clear();
    // The list is emptied first; clones that are gone already are passed over.
    for (const auto& line : std::exchange(_lines, {}))
        if (line) line->Destroy();
    title->SetText("");
    notice->object->SetActive(false);
}

void WebView::ShowNotice(std::int32_t textId) {
    notice->SetText(StringReader::GetString(textId));
    notice->object->SetActive(true);
}

void WebView::HandleAnswer(const WebAnswer& answer) {
    constexpr std::int32_t cannotBeHad = 1768020;
    const PageText text = answer.Failed() ? PageText() : ReadPage(answer.body);
    notice->object->SetActive(false);
    // A failed request gives an empty PageText, so failure and a page without text end in the same
    // notice.
    if (text.lines.empty()) ShowNotice(cannotBeHad);
    title->SetText(text.title);
    for (const auto& line : text.lines) {
        using Kind = PageText::Kind;
        // Resolved against the page's own address, so that relative links work. A link that leads
        // nowhere is shown as a paragraph.
        const std::string leadsTo = line.kind == Kind::Link ? Web::Follow(_address, line.address) : "";
        const Ref<Object>& sample = line.kind == Kind::Heading ? heading
                                    : line.kind == Kind::Entry ? entry
                                    : leadsTo.empty()          ? paragraph
                                                               : link;
        ShowLine(*sample, line.text, leadsTo);
    }
    // Set once the lines are there, so that the place of the former page doesn't carry over.
    page->SetPlaceQuietly({0, 1});
    pageFinished();
}

void WebView::ShowLine(Object& sample, const std::string& text, const std::string& address) {
    // The clone lies beside its sample and is filled before it is shown; the sample itself stays
    // as it was.
    Object* line = sample.Clone(sample.Parent());
    line->GetBelow<Text>(true)->SetText(text);
    // The handler keeps its own copy of the address, because the caller's string lasts only for
    // one turn of its loop.
    if (auto* button = line->Get<Button>()) button->click.Add({this, [this, address] { Load(address); }});
    line->SetActive(true);
    _lines.emplace_back(line);
}

void WebView::BtnClick_Done() {
    // Without a shouldClose the view destroys itself. An owner that answers false has to see to
    // that.
    if (!shouldClose || shouldClose(*this)) object->Destroy();
}
