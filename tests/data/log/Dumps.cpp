/*
 * Checks the text dumps of values and components, and the log writers that are switched by tag. A
 * dump writes fields and properties line by line, down to a given depth, between a fixed head and
 * end. The tests look for single lines in it, and also for contents that must not be there. The
 * tag filter is shared by the log types, so the last test sets it step by step and compares the
 * whole log at the end.
 */
#include <gmock/gmock.h>

#include "data/log/TagLog.h"
#include "data/rows/ItemsRows.h"

namespace {

using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

const std::string head = "尋訪物件所有變數值（[F] Field, [P] Property）：\n", end = "\n<End>\n";

struct Cell {
    std::int32_t x = 0;
    FixedText<8> name;
};
struct Way {
    std::vector<Cell> cells;
    std::map<std::string, int> costs;
    std::optional<Cell> goal;
    std::string note;
};

// Bind gives the dump its field names, and Show adds properties that are worked out by calling
// them.
class Account : public Component {
public:
    std::string title = "Kim", accessKey = "12345678";
    std::vector<int> numbers{1, 2};
    Ref<Object> none;
    void Bind(Binder& bind) override { BIND_FIELDS(bind, title, accessKey, numbers, none); }
    void Show(FieldLog::Getters& getters) const {
        getters.Add("Total", [] { return 3; });
        // A getter that throws costs only its own line, which reads null; the rest of the dump
        // goes on.
        getters.Add("Broken", []() -> int { throw std::runtime_error("no"); });
        getters.AddUnreadable("WriteOnly");
    }
};

TEST(FieldLog, WritesOutWhatIsInSomething) {
    EXPECT_EQ(FieldLog::GetFieldLoopLog(static_cast<const Way*>(nullptr), 3), head + "null" + end);
    EXPECT_EQ(FieldLog::GetFieldLoopLog(std::vector{4, 5}, 2),
              head + "vector<int>    <std::vector<int>>\n  [0] : 4    <int>\n  [1] : 5    <int>" + end);
    const std::string tooDeep = "\n  超出最大遞迴次數";
    // The second argument counts levels with the value itself as the first, so at 1 the elements
    // are already too deep. A vector says so for each element, hence twice here.
    EXPECT_THAT(FieldLog::GetFieldLoopLog(std::vector{4, 5}, 1), EndsWith(">" + tooDeep + tooDeep + end));
    EXPECT_THAT(FieldLog::GetFieldLoopLog(Way(), 1), EndsWith("Way>" + tooDeep + end))
        << "once for all fields";

    // Four levels are just enough to reach x: the Way, its fields, the cells in the list, and the
    // fields of a Cell. The fields of these plain structs are shown by number, and the string in
    // note only by its length, 7 for "secret?".
    const Way way{{{1, "home"}}, {{"hay", 3}}, {}, "secret?"};
    const std::string text = FieldLog::GetFieldLoopLog(way, 4);
    for (const char* part :
         {"\n  [F] 0 : ", "\n    [0] : Cell    <", "\n      [F] 0 : 1    <int>",
          "\n      [F] 1 : home    <FixedText<8>> ~1~", "\n    [0 key] : hay    <std::string> ~3~",
          "\n    [0 val] : 3    <int>", "\n  [F] 2 : null    <optional<", "\n  [F] 3 : (7 bytes)"})
        EXPECT_THAT(text, HasSubstr(part));
}

TEST(FieldLog, NamesTheFieldsOfRowsAndComponents) {
    Itemlist item;
    item.Pkey = 15001001;
    const char* name = "token of honour";
    item.ItemIcon = {name};
    EXPECT_THAT(FieldLog::GetFieldLoopLog(item, 2), HasSubstr("\n  [F] Pkey : 15001001    <int>"));
    EXPECT_THAT(FieldLog::GetFieldLoopLog(item, 2),
                HasSubstr("\n  [F] ItemIcon : token of honour    <std::string> ~"));

    RegisterComponentKind(ComponentKindOf<Account>());
    Object* object = Object::Create("account");
    const std::string text = FieldLog::GetFieldLoopLog(object->Add<Account>(), 2);
    // The title is written out, but accessKey only as its length. IsOn isn't added by Show, so a
    // component also lists properties that its own type doesn't name.
    for (const char* part : {"account    <Account>", "[F] title : Kim    <", "[F] accessKey : (8 bytes)",
                             "[F] numbers : [1, 2]", "[F] none : null", "[P] Total : 3    <int>",
                             "[P] Broken : null    <int>", "[P] WriteOnly : 無法讀取", "[P] IsOn : true"})
        EXPECT_THAT(text, HasSubstr(part));
    // Looks through the whole dump, as the key must not turn up under some other line either.
    EXPECT_THAT(text, Not(HasSubstr("12345678")));
    object->Destroy();
}

TEST(TagLog, WritesOnlyWhatIsSwitchedOn) {
    std::vector<std::string> log;
    // The handler refers to the local log, so the former one has to be back in place before this
    // test ends.
    const auto before =
        Log::SetHandler([&](Log::Level, std::string_view text, const Object*) { log.emplace_back(text); });
    TagEnum told{};
    const Tracked owner;
    TagLog<>::OnChangeTagEvent().Add({&owner, [&](TagEnum tags) { told = tags; }});

    const TagEnum both = TagEnum::api | TagEnum::galleon;
    EXPECT_EQ(TagLog<>::GetEnumName(both), "<color=grey>[api][galleon]</color>");
    // A value without a named tag gives an empty text, not empty brackets.
    EXPECT_EQ(TagLog<>::GetEnumName(TagEnum{8}), "");
    kxLog::LogBug("nobody looks");
    TagLog<>::SetTagLogFilter(TagEnum::Brue);
    EXPECT_EQ(told, TagEnum::Brue);
    EXPECT_TRUE(kxLog::CheckTagActive());
    EXPECT_FALSE(GalleonLog::CheckTagActive());
    kxLog::Logs("row", 3, true);
    GalleonLog::Log("late");
    // A new filter replaces the old one and adds nothing to it, so kxLog falls silent here.
    TagLog<>::SetTagLogFilter(both);
    EXPECT_FALSE(kxLog::CheckTagActive());
    GalleonLog::LogWar(7);
    TagLog<>::SetTagLogFilter({});
    // Written although no tag is switched on, and without a tag in front.
    ApiLog::LogApiErr(61, "too late");
    Log::SetHandler(before);
    EXPECT_THAT(log, testing::ElementsAre("<color=grey>[kx]</color> row 3 true",
                                          "<color=grey>[galleon]</color> 7", "too late 61"));
}

}  // namespace
