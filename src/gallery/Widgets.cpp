/*
 * Holds four samples that the gallery loads from layout files: item icons, badges, tools to drag
 * and a ranking. Each is a component whose fields are bound from its layout and then filled in
 * Start with fixed data. Icons and badges also go through the shared red point state, so what they
 * set there reaches them again by callbacks. The number of bound fields comes from the layout and
 * has to fit the sample arrays.
 */
#include <array>

#include "engine/core/AtStart.h"
#include "engine/ui/graphics/Text.h"
#include "gallery/Gallery.h"
#include "player/PlayerProfile.h"
#include "player/ranking/RankData.h"
#include "player/ranking/RankItem.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/badges/UIRedPointCount.h"
#include "ui/touch/UIDragManager.h"
#include "ui/widgets/UIGray.h"
#include "ui/widgets/UIItemIcon.h"

namespace {

// The position matters: the icons to choose from and the small ones use these by index, and the
// third one carries the badge.
constexpr std::array<std::int32_t, 6> things{15001001, 15001002, 15002001, 15005002, 15000053, 15000051};

/// Item icons in all their states.
class SampleIcons : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, icons, choice, grey, empty, small); }

protected:
    void Start() override {
        constexpr std::array counts{5, 12, 340, 9999, 1250000, 1};
        // Both arrays are wrapped, so there may be any number of icons. The seventh, at index 6,
        // shows the first thing with count 5 again. The counts go from one digit to seven, to try
        // how the label copes with length.
        for (std::size_t i = 0; i < icons.size(); ++i)
            icons[i]->SetItem(things[i % things.size()], counts[i % counts.size()]);
        // Not wrapped, so the layout may hold at most six of these. It needs at least three,
        // because ShowBadge lights the one at index 2.
        for (std::size_t i = 0; i < choice.size(); ++i) {
            choice[i]->SetItem(things[i], 3);
            choice[i]->SetClickEvent({this, &SampleIcons::Choose});
        }
        choice[0]->SetSelect(true);
        RedPointItem::SetStatusForCall(things[2], true);
        // The callback is tied to the thing, not to an icon; ShowBadge knows by itself that the
        // icon at index 2 shows it.
        RedPointItem::AddItemCallBack(things[2], {this, &SampleIcons::ShowBadge}, true);
        grey->SetItemWithoutNum(things[3]);
        UIGray::SetUIGray(grey->object->Get<Graphic>(), true);
        empty->SetEmpty();
        for (std::size_t i = 0; i < small.size(); ++i)
            small[i]->SetItem(things[i], 24);
    }

private:
    void ShowBadge(RedPointResults) { choice[2]->SetRedPoint(true); }
    // Goes over all icons and compares addresses, so the tapped one is lit and the rest go dark.
    // Tapping the chosen one again leaves it chosen.
    void Choose(UIItemIcon& chosen) {
        for (const auto& icon : choice)
            icon->SetSelect(icon == &chosen);
    }

    std::vector<Ref<UIItemIcon>> icons, choice, small;
    Ref<UIItemIcon> grey, empty;
};
COMPONENT(SampleIcons);

/// Main buttons with their badges, and buttons that light what lies deep below them.
class SampleBadges : public Component {
public:
    void Bind(Binder& bind) override {
        BIND_FIELDS(bind, drawer, quests, shop, info);
        BIND_HANDLERS(bind, AddQuest, Mail, Achieve);
    }

protected:
    void Start() override {
        // The links between the kinds come first, so that a status set further down can light the
        // buttons above it.
        RedPointManager::Instance()->InitRedPointLink();
        const std::pair<MainUIType, UIRedPointCount*> badges[] = {{MainUIType::Drawer, drawer},
                                                                  {MainUIType::Quest, quests},
                                                                  {MainUIType::IngameShop, shop},
                                                                  {MainUIType::Info, info}};
        // Each badge listens to its own button and gets the results directly, so this class keeps
        // no counts for them.
        for (const auto& [type, badge] : badges)
            RedPointMainUI::AddItemCallBack(type, {badge, &UIRedPointCount::ShowResults}, true);
        for (int i = 0; i < 3; ++i)
            AddQuest();
        Mail();
        Achieve();
    }

private:
    // The id is raised before use, so the three quests from Start are 1, 2 and 3, and the first
    // tap adds 4. The quest is lit by itself and then counted for the daily page, both under the
    // same id.
    void AddQuest() {
        RedPointQuest::SetStatusForce(++_quest, true);
        RedPointQuestPage::AddRefQuest(eQuestTabType::Daily, _quest);
    }
    void Mail() { Toggle<RedPointDrawerSub>(DrawerSubType::Mail); }
    void Achieve() { Toggle<RedPointInfo>(InfoType::Achivement); }
    // Works for any kind with a status for each key. It reads the current status and sets the
    // opposite, so a tap lights the badge and the next one puts it out.
    template <class Kind, class Key>
    static void Toggle(Key key) {
        Kind::SetStatusForCall(key, !Kind::GetStatusForCall(key));
    }

    Ref<UIRedPointCount> drawer, quests, shop, info;
    int _quest = 0;
};
COMPONENT(SampleBadges);

/// Tools that are dragged onto fields.
class SampleTools : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, tools, fields, said); }

protected:
    void Start() override {
        // The callbacks are told apart by their place: the first is for dragging, the second is
        // left empty, then come dropping and tapping.
        tools->Init({this, [this](int tool) { Say("Dragging tool " + std::to_string(tool)); }}, {},
                    {this, &SampleTools::Drop},
                    {this, [this](int tool) { Say("Tapped tool " + std::to_string(tool)); }});
    }

private:
    void Drop(int tool, PointerEvent*, Object* target) {
        // The number of a field is worked out from its address in the vector, so the loop must go
        // by reference; a copy would have an address elsewhere. The third field is two steps from
        // the start and is called 3. A target that is none of the fields falls through to the last
        // message.
        for (const auto& field : fields)
            if (field == target)
                return Say("Tool " + std::to_string(tool) + " on field " +
                           std::to_string(&field - fields.data() + 1));
        Say("Dropped on nothing");
    }
    void Say(std::string text) { said->SetText(std::move(text)); }

    Ref<UIDragManager> tools;
    std::vector<Ref<Object>> fields;
    Ref<Text> said;
};
COMPONENT(SampleTools);

/// The first rows of a ranking, the own one, and a guild.
class SampleRanking : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, players, guild); }

protected:
    void Start() override {
        const std::uint32_t self = OwnId();
        // These rows cover the awkward cases: a name in another script, a name with a sign in it,
        // an empty text, a long name, and a last row made of just an id and a number. The third
        // has the player's own id.
        const std::array rows{
            RankData(900106, 1'204'300, 13, "小雨", "Rain on the roof", "Icon/portrait_mina"),
            RankData(900101, 88'120, 9, "Mira <3", "", "Icon/portrait_clara"),
            RankData(self, 4'520, 6, "Somebody with a long name", "Long table", "Icon/profile_fox"),
            RankData({900110, 15})};
        // The first three get places 0, 1 and 2, and the last gets 99, to show a row far down. The
        // layout needs at least four player rows.
        for (std::size_t i = 0; i < rows.size(); ++i)
            players[i]->UpdateRankData(i < 3 ? static_cast<int>(i) : 99, rows[i]);
        RankData table(7, 310, 3, "", "Long table", "Icon/bread");
        // The second icon is not part of the constructor call, so it has to be set before the row
        // is handed over.
        table.SubIconString = "Icon/shell_meadow";
        guild->UpdateRankData(3, table);
    }

private:
    std::vector<Ref<RankPlayerItem>> players;
    Ref<RankGuildItem> guild;
};
COMPONENT(SampleRanking);

const AtStart widgetWindows([] {
    Gallery::Add("Widgets", "Item icons", [] { Gallery::ShowFile("gallery/ItemIcons"); });
    Gallery::Add("Widgets", "Badges", [] { Gallery::ShowFile("gallery/Badges"); });
    Gallery::Add("Widgets", "Drag and drop", [] { Gallery::ShowFile("gallery/DragAndDrop"); });
    Gallery::Add("Widgets", "Ranking", [] { Gallery::ShowFile("gallery/Ranking"); });
});

}  // namespace
