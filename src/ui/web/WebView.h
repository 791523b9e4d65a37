#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/math/Vector.h"

class ScrollView;
class Text;
struct WebAnswer;

/// A web page over the game: its title, texts and links, without its looks. A link leads on within it.
class WebView : public Component {
public:
    /// Below that object.
    static WebView* Make(Object& parent);

    /// In shares of the picture, from the bottom left: it keeps them when the window changes its shape.
    void SetFrame(const Rect& frame);
    /// The bar above the page with its title and a button to be done.
    void SetToolbar(bool shown);
    /// The address may tell who the player is: it is shown and logged nowhere.
    void Load(const std::string& address);
    void Show() { object->SetActive(true); }
    void Hide() { object->SetActive(false); }
    /// Forgets the page and whatever is still on its way.
    void CleanCache();

    /// A page is there, or can't be had.
    Event<> pageFinished;
    /// Asked when the page is done with; it closes itself if nobody says no.
    std::function<bool(WebView&)> shouldClose;

    void Bind(Binder& bind) override;

private:
    void HandleAnswer(const WebAnswer& answer);
    void ShowLine(Object& sample, const std::string& text, const std::string& address);
    void ShowNotice(std::int32_t textId);
    void BtnClick_Done();

    Ref<Object> toolbar;
    Ref<Text> title, notice;
    Ref<ScrollView> page;
    Ref<Object> heading, paragraph, entry, link;  // samples of its lines
    std::vector<Ref<Object>> _lines;
    std::string _address;
    std::unique_ptr<Tracked> _loading;
};
