// What the player reads when something is refused or explained, with values and in each language.

#include "data/GameDataManager.h"
#include "data/LangList.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/AtStart.h"
#include "engine/ui/graphics/Text.h"
#include "gallery/Gallery.h"
#include "session/RefusalText.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/lists/LongList.h"

namespace {

/// A tap shows it as the game does.
class SampleSentence : public Component {
public:
    // Binder fills the two labels by their field names and makes Tell reachable as a tap handler.
    // Both labels must be bound before Show runs, since Show writes to them without a check.
    void Bind(Binder& bind) override {
        BIND_FIELDS(bind, about, words);
        BIND_HANDLERS(bind, Tell);
    }
    void Show(const std::string& newAbout, const std::string& newWords) {
        about->SetText(newAbout);
        words->SetText(newWords);
    }

private:
    // The words are read back from the label, so the message shows what the row shows at that
    // moment, with its sample values and in its language.
    void Tell() { UIPromptMessage::CenterMsg(words->GetText()); }

    Ref<Text> about, words;
};
COMPONENT(SampleSentence);

// A single list serves three sources. Each Show method builds its entries and replaces what was
// listed before, and Fill turns an entry into words when a row needs them.
class SampleSentences : public Component {
public:
    void Bind(Binder& bind) override {
        BIND_FIELDS(bind, list, row);
        BIND_HANDLERS(bind, ShowRefusals, ShowThings, ShowAll, Speak);
    }

protected:
    void Start() override {
        list.SetUp(this, row, &SampleSentences::Fill);
        // The entries hold text ids and no finished sentences, so a refresh is enough after a
        // change of language: Fill looks the words up again.
        GameDataManager::TextsChanged().Add({this, [this] { list.Refresh(); }});
        ShowRefusals();
    }

private:
    // Here 0 as name means that there is no name to look up, and about stands alone. Refusals and
    // tips use this; things carry a real name id.
    struct Entry {
        std::string about;
        std::int32_t name, text;
    };

    void ShowRefusals() {
        std::vector<Entry> all;
        for (const auto& [code, text] : RefusalText::All())
            all.push_back({Protocol::NameOf(code), 0, text});
        list.Show(std::move(all));
    }
    void ShowThings() {
        std::vector<Entry> all;
        GameDataManager::LoopTable<Itemlist>([&](const Itemlist& thing) {
            all.push_back({std::to_string(thing.Pkey), thing.ItemName, thing.ItemDesc});
        });
        list.Show(std::move(all));
    }
    /// Tips of windows and what the client refuses by itself are among them.
    void ShowAll() {
        std::vector<Entry> all;
        // The ids have gaps, so each one from 1,000,000 to 1,999,999 is looked up and only those
        // with a row are listed. This is a million lookups in one go, made when the button is
        // tapped and not at the start.
        for (std::int32_t id = 1'000'000; id < 2'000'000; ++id)
            if (GameDataManager::GetDataEX<Languange>(id, Key::Row, false))
                all.push_back({std::to_string(id), 0, id});
        list.Show(std::move(all));
    }
    void Speak(int language) { GameDataManager::SwitchLang(LangList{language}); }

    void Fill(SampleSentence& line, const Entry& entry) {
        // The name follows after two spaces. A refusal with name 0 gets just its code, without
        // trailing spaces.
        const std::string name = entry.name == 0 ? "" : "  " + StringReader::GetString(entry.name);
        // Every sentence is given the same five numbers, so that those with places for values show
        // something in them.
        line.Show(entry.about + name, StringReader::GetString(entry.text, 12, 3, 50, 4, 7));
    }

    LongList<SampleSentence, Entry> list;
    Ref<Object> row;
};
COMPONENT(SampleSentences);

const AtStart sentenceWindows([] {
    Gallery::Add("Dialogs", "Refusals and tips", [] { Gallery::ShowFile("gallery/Sentences"); });
});

}  // namespace
