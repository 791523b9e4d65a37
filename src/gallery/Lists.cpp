/*
 * Shows three kinds of list with sample content, each from a file that is put on the stage.
 * SampleLists fills whatever item its two lists hand it for an index. SampleTalk lends lines of
 * different heights to a list and takes them back for later use. SamplePages keeps a row of dots
 * in step with the page. In each, Bind connects the fields and Start sets the lists going.
 */
#include <array>

#include "engine/core/AtStart.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Text.h"
#include "gallery/Gallery.h"
#include "ui/lists/FlipPageFunc.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "ui/lists/UIFreeInfiniteScroll.h"
#include "ui/widgets/UIItemIcon.h"

namespace {

constexpr std::array<std::int32_t, 6> things{15001001, 15001002, 15002001, 15005002, 15000053, 15000051};

/// Ten thousand items in one list, forty in the other.
class SampleLists : public Component {
public:
    void Bind(Binder& bind) override {
        BIND_FIELDS(bind, tall, wide, thing, shelf);
        BIND_HANDLERS(bind, Jump);
    }

protected:
    void Start() override {
        // These counts have to agree with those in ShowThing and ShowShelf: a smaller one there
        // would hide items at the end, a greater one would show some beyond it.
        tall->Initial({this, &SampleLists::ShowThing}, 10'000, thing);
        wide->Initial({this, &SampleLists::ShowShelf}, 40, shelf);
    }

private:
    void ShowThing(int index, Object& item) { Fill(index, 10'000, item); }
    void ShowShelf(int index, Object& item) { Fill(index, 40, item); }
    // An item may come back with another index, so every call sets whether it is shown. An index
    // below 0 or from count on hides it and leaves its content alone.
    static void Fill(int index, int count, Object& item) {
        item.SetActive(index >= 0 && index < count);
        // Mixes the six things so that neighbours differ. Index 3 gives 21, then 21 % 11 = 10,
        // then 10 % 6 = 4, so it shows things[4] with the number 4. The pattern repeats after
        // eleven items.
        if (item.IsShownItself()) item.Get<UIItemIcon>()->SetItem(things[index * 7 % 11 % 6], index + 1);
    }
    void Jump(int index) { tall->JumpToData(index); }

    Ref<InfiniteScrollVertical> tall;
    Ref<InfiniteScrollHorizontal> wide;
    Ref<Object> thing, shelf;
};
COMPONENT(SampleLists);

/// A line of the talk.
class SampleLine : public IFreeInfiniteScrollItem {
public:
    // Switches the line on as well, because it was hidden when it was last given back.
    void SetParent(Object& place) override {
        object->SetParent(&place);
        object->SetActive(true);
    }
    void SetInfo(int dataID) override {
        static constexpr std::array lines{
            "Good morning!", "Has anyone seen my hen?",
            "She likes the meadow behind the mill. Yesterday three of them sat there in the sun and would "
            "not "
            "go home before the evening.",
            "Found her. Thank you!", "The caravan leaves at noon, bring what you want to sell to the gate."};
        // Numbers count from 1 while the five texts go round: dataID 7 shows "8" and the text at 7
        // % 5 = 2, the longest one. dataID mustn't be negative, as the remainder is taken
        // unsigned.
        words->SetText(std::to_string(dataID + 1) + "  " + lines[dataID % lines.size()]);
    }
    float GetHeight() const override {
        // Measures the text as it wraps in the parent's width less 32: in a parent 400 wide it
        // gets 368, and a text 40 high makes a line of 60. So the line needs its text and its
        // parent before it is asked.
        return words->PreferredSize(object->Parent()->Rect()->Size().x - 32).y + 20;
    }
    void Bind(Binder& bind) override { BIND_FIELDS(bind, words); }

private:
    Ref<Text> words;
};
COMPONENT(SampleLine);

/// A chat of two hundred lines.
class SampleTalk : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, talk, line); }

protected:
    void Start() override {
        // Both delegates are set before Init and AddItem, which may already ask for lines. A new
        // line is cloned only when no spare one is left.
        UIFreeInfiniteScroll::GetItemDelegate = [this](int) {
            if (_spare.empty()) return line->object->Clone(object)->Get<SampleLine>();
            SampleLine* lent = _spare.back();
            _spare.pop_back();
            return lent;
        };
        UIFreeInfiniteScroll::RecycleItemDelegate = [this](IFreeInfiniteScrollItem& item) {
            item.object->SetActive(false);
            item.object->SetParent(object);
            // The cast holds because GetItemDelegate lends nothing but SampleLine objects.
            _spare.push_back(static_cast<SampleLine*>(&item));
        };
        talk->Init();
        for (int i = 0; i < 200; ++i)
            talk->AddItem(i, false);
    }
    // The delegates are static and hold this, so they mustn't outlive the component.
    void Destroyed() override {
        UIFreeInfiniteScroll::GetItemDelegate = nullptr;
        UIFreeInfiniteScroll::RecycleItemDelegate = nullptr;
    }

private:
    Ref<UIFreeInfiniteScroll> talk;
    Ref<SampleLine> line;
    std::vector<SampleLine*> _spare;
};
COMPONENT(SampleTalk);

/// Three pages and their dots.
class SamplePages : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, pages, dots); }

protected:
    void Start() override {
        // Set before SetPage, so that the dots can follow from the first page on.
        pages->OnPageFlipCallback = {this, &SamplePages::ShowDots};
        pages->Init();
        pages->SetPage(0);
        // Needs at least three dots, as the index isn't checked.
        dots[2]->SetRedPoint(true);
    }

private:
    // Lights the dot of this page and puts out all others, so the one lit before needn't be
    // remembered. A page without a dot leaves none lit.
    void ShowDots(int page) {
        for (std::size_t i = 0; i < dots.size(); ++i)
            dots[i]->SetHighlight(static_cast<int>(i) == page);
    }

    Ref<FlipPageFunc> pages;
    std::vector<Ref<FlipPageItem>> dots;
};
COMPONENT(SamplePages);

const AtStart listWindows([] {
    Gallery::Add("Lists", "Ten thousand", [] { Gallery::ShowFile("gallery/LongLists"); });
    Gallery::Add("Lists", "Talk", [] { Gallery::ShowFile("gallery/Talk"); });
    Gallery::Add("Lists", "Pages", [] { Gallery::ShowFile("gallery/Pages"); });
});

}  // namespace
