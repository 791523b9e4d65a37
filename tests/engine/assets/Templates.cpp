/*
 * Checks how a JSON template becomes objects with components whose fields, links and event
 * handlers are filled in. Lamp, Badge and UIHall bind their fields by name, and the templates set
 * them by the same names. Make reads a text, makes its objects and remembers them, so that the
 * fixture can destroy them at the end. Most tests also compare `errors`, because a faulty entry is
 * logged and skipped while the rest still loads.
 */
#include <gmock/gmock.h>

#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/core/Binder.h"
#include "engine/ui/UIRect.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

struct Lamp : Component {
    int power = 1;
    Ref<Object> lights;
    std::vector<Ref<Lamp>> others;
    Event<int> switched;
    std::string seenWhenCreated;

    void Bind(Binder& bind) override { BIND_FIELDS(bind, power, lights, others, switched); }
    void Created() override {
        // Puts into one text what was set by the time of the first step: power 5, a light named
        // "bulb" and some others give "5bulb+". It stays empty if Created never ran.
        seenWhenCreated =
            std::to_string(power) + (lights ? lights->Name() : "") + (others.empty() ? "" : "+");
    }
};
COMPONENT(Lamp);

// Has a `title` of its own, the same name as in UIHall, so the two can be told apart when one lies
// inside the other.
struct Badge : Component {
    Ref<Lamp> title;

    void Bind(Binder& bind) override { BIND_FIELDS(bind, title); }
};
COMPONENT(Badge);

struct UIHall : Component {
    int layer = 0;
    Ref<Lamp> title;
    std::vector<Ref<Lamp>> seats;
    Ref<Badge> badge;
    Ref<Object> door;
    std::vector<int> told;

    void Bind(Binder& bind) override {
        BIND_FIELDS(bind, layer, title, seats, badge, door);
        // Lets a template name Tell as the handler of an event.
        BIND_HANDLERS(bind, Tell);
    }
    void Tell(int value) { told.push_back(value); }
};
COMPONENT(UIHall);

class Templates : public Content {
protected:
    Object* Make(std::string_view text, std::string address = "Test") {
        _made.push_back(Template::Read(text, std::move(address))->Make());
        return _made.back();
    }
    // Runs before Content's destructor, so the objects go while the test's folder and log handler
    // are still in place.
    ~Templates() override {
        for (const auto& object : _made)
            if (object) object->Destroy();
        RunFrame();
    }

private:
    std::vector<Ref<Object>> _made;
};

TEST_F(Templates, ValuesAndLinksAreThereBeforeTheFirstStep) {
    // "second" stands further down than the lamp that links to it, so links have to be made after
    // all nodes and yet before Created. A path starts at the node itself or finds one elsewhere,
    // and "first" is the lamp's own node. The 7 for "second" is given on the node, not inside the
    // component, and still reaches it.
    const Object* top = Make(R"({ "name": "street", "position": [1, 2, 3], "scale": 2, "nodes": [
        { "name": "first", "components": { "Lamp": {
            "power": 5, "lights": "pole/bulb", "others": ["second", "", "first"] } },
          "nodes": [{ "name": "pole", "turn": [0, 90, 0], "nodes": [{ "name": "bulb" }] }] },
        { "name": "second", "hidden": true, "components": { "Lamp": {} }, "power": 7 } ] })");
    EXPECT_EQ(top->transform.LocalPosition(), Vector3(1, 2, 3));
    // A turn of 90 degrees about y points forward along x, but not to the last digit.
    EXPECT_NEAR(top->Find("first/pole")->transform.Forward().x, 1, 1e-5);
    const Lamp* first = top->Find("first")->Get<Lamp>();
    EXPECT_EQ(first->seenWhenCreated, "5bulb+");
    ASSERT_EQ(first->others.size(), 3u);
    EXPECT_EQ(first->others[0]->power, 7);
    EXPECT_FALSE(first->others[1]) << "a gap stays a gap";
    EXPECT_EQ(first->others[2], first);
    EXPECT_EQ(top->Find("second")->Get<Lamp>()->seenWhenCreated, "") << "hidden: no step yet";
    EXPECT_EQ(top->Rect(), nullptr);
    EXPECT_THAT(errors, ElementsAre());
}

TEST_F(Templates, AWindowsNodesFillItsClass) {
    Write("Badge.json", R"({ "widget": "Badge", "nodes": [
        { "name": "title", "components": { "Lamp": { "power": 30 } } } ] })");
    // Fields are filled from nodes of the same name at any depth, even below a node without one.
    // Two nodes called "seats" fill the list. The nodes inside the badge belong to its own class,
    // so the window's title is the lamp with power 1, not 30.
    Object* top = Make(R"({ "window": "UIHall", "layer": 8, "nodes": [
        { "name": "badge", "template": "Badge" },
        { "nodes": [
            { "name": "title", "components": { "Lamp": {} }, "switched": "Tell" },
            { "name": "seats", "components": { "Lamp": {} }, "switched": "Tell 4" } ] },
        { "name": "seats", "components": { "Lamp": {} } },
        { "name": "door" } ] })");
    EXPECT_THAT(errors, ElementsAre());
    EXPECT_EQ(top->Name(), "UIHall");
    auto* hall = top->Get<UIHall>();
    EXPECT_EQ(hall->layer, 8);
    EXPECT_EQ(hall->title->power, 1) << "the title inside the badge is the badge's";
    EXPECT_EQ(hall->badge->title->power, 30);
    EXPECT_EQ(hall->seats.size(), 2u);
    EXPECT_TRUE(hall->door->Rect());
    // "Tell" passes on the value of the event, 3, while "Tell 4" always passes 4. The nested seat
    // comes first in the list.
    hall->title->switched(3);
    hall->seats[0]->switched(3);
    EXPECT_THAT(hall->told, ElementsAre(3, 4));
}

TEST_F(Templates, ErrorsNameTheirPlaceAndTheRestLoads) {
    // A node without a name appears in the messages by its index, as #0. The window's address
    // stands in front, so the file can be found.
    const Object* top = Make(R"({ "window": "UIHall", "nodes": [
        { "name": "title" },
        { "name": "seats", "components": { "Lamp": { "power": "much", "lights": "nowhere", "size": 1 },
                                           "Ghost": {} } },
        { "name": "badge", "components": { "Badge": {} }, "title": "seats",
          "nodes": [{ "components": { "Lamp": { "switched": "Shout 1" } } }, 5] },
        { "name": "last", "colour": 1, "template": "Missing", "components": { "Lamp": {} }, "power": 9 } ] })",
                             "windows/Hall");
    // Neither the unknown key nor the missing template keeps the power from being set.
    EXPECT_EQ(top->Find("last")->Get<Lamp>()->power, 9);
    // The list must match in full, so an additional message fails the test as well. The missing
    // template is reported twice, by the load and by the node that asked for it.
    EXPECT_THAT(
        errors,
        testing::UnorderedElementsAre(
            HasSubstr("Missing"), AllOf(HasSubstr("windows/Hall: UIHall/seats: "), HasSubstr("Ghost")),
            HasSubstr("UIHall/badge: 'nodes'"), AllOf(HasSubstr("UIHall/last: "), HasSubstr("'Missing'")),
            HasSubstr("UIHall: node 'title' has no Lamp"), HasSubstr("UIHall: there is no node 'door'"),
            HasSubstr("UIHall/seats: 'power'"), HasSubstr("UIHall/seats: no node 'nowhere'"),
            HasSubstr("'Lamp' has no field 'size'"),
            AllOf(HasSubstr("UIHall/badge/#0: "), HasSubstr("'Shout'")),
            AllOf(HasSubstr("UIHall/last: "), HasSubstr("'colour'"))));

    TakeErrors();
    Write("Broken.json", "{\n \"name\": \"x\",\n nodes }");
    EXPECT_FALSE(Assets::LoadNow<Template>("Broken"));
    EXPECT_THAT(errors, ElementsAre(AllOf(HasSubstr("Broken"), HasSubstr("line 3"))));
}

TEST_F(Templates, OneMadeFromAnotherTakesChangesOnTop) {
    Write("Props/Lamp.json", R"({ "hidden": true, "components": { "Lamp": { "power": 2, "lights": "bulb" } },
                                 "nodes": [{ "name": "bulb" }] })");
    Write("Props/Loop.json", R"({ "nodes": [{ "name": "inner", "template": "Props/Loop" }] })");
    // A node without a name takes the last part of the template's address, "Lamp". The second one
    // overrides power and hidden before the first step, so Created sees 9, and its own node is
    // added beside the bulb.
    const Object* top = Make(R"({ "nodes": [
        { "template": "Props/Lamp" },
        { "template": "Props/Lamp", "name": "bright", "hidden": false, "power": 9, "nodes": [{ "name": "more" }] } ] })");
    EXPECT_THAT(errors, ElementsAre());
    const auto* plain = top->Find("Lamp")->Get<Lamp>();
    const auto* bright = top->Find("bright")->Get<Lamp>();
    EXPECT_EQ(plain->power, 2);
    EXPECT_FALSE(plain->object->IsShown());
    EXPECT_EQ(bright->seenWhenCreated, "9bulb");
    // The link leads to the bulb of this copy, not to that of the other lamp.
    EXPECT_EQ(bright->lights->Parent(), bright->object);
    EXPECT_TRUE(top->Find("bright/more"));

    const auto loop = Assets::LoadNow<Template>("Props/Loop");
    // A template that contains itself still loads; the inner use is reported once and doesn't go
    // on for ever.
    ASSERT_TRUE(loop);
    EXPECT_THAT(errors, ElementsAre(HasSubstr("contains itself")));
}

}  // namespace
