/*
 * Turns values into a tree of members and writes it as indented text for the log. The functions in
 * parts wrap a thing as a Value whose open function, where it has one, lists the members; Visit
 * opens them layer by layer and hands each to a visitor, and GetFieldLoopLog supplies the visitor
 * that makes the lines. A Value made from a component or a row only refers to it, so that thing
 * must outlive the walk. Members with telling names are replaced by their length while the tree is
 * built, so printing has no check of its own.
 */
#include "data/log/FieldLog.h"

#include <algorithm>
#include <cctype>

#include "engine/core/Log.h"
#include "native/Read.h"

namespace FieldLog {
namespace {

constexpr std::string_view TypeTagTitle = "    <";

// Ignores case and underscores and matches anywhere in the name: Access_Key becomes accesskey and
// counts, and so does tokenCount.
bool IsSecret(std::string_view name) {
    std::string plain;
    for (const char letter : name)
        if (letter != '_') plain += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return std::ranges::any_of(
        std::to_array<std::string_view>({"password", "token", "secret", "accesskey", "privatekey"}),
        [&](std::string_view part) { return plain.find(part) != plain.npos; });
}

/// False when the whole walk is over.
bool Visit(const Value& owner, int depth, int maxLayer, int flags, Numbering& numbers,
           const std::function<LoopFuncResult(const LoopData&)>& visitor) {
    // Depth starts at 1 and must stay below maxLayer, so a limit of 3 visits layers 1 and 2. This
    // limit is also what ends a walk through objects that hold each other, since a value met
    // before is opened again.
    if (!owner.isThere || !owner.open || depth >= maxLayer) return true;
    for (LoopData& member : owner.open()) {
        // List items and map entries pass whatever the flags. A member left out here is neither
        // numbered nor opened.
        if (member.stuffData_field && !(flags & Fields)) continue;
        if (member.stuffData_property && !(flags & Properties)) continue;
        member.memberOwnerLayer = depth;
        member.memberOwner = &owner;
        member.memberLoopData = GetObjIdxFunc(numbers, member.memberVal);
        const LoopFuncResult result = visitor(member);
        if (result == LoopFuncResult::Break) return false;
        const bool isOfAnObject = member.stuffData_field || member.stuffData_property;
        // True ends only this owner, where false would end the walk. For a list item or map entry
        // NextOwner falls through and acts like Continue.
        if (result == LoopFuncResult::NextOwner && isOfAnObject) return true;
        if (!Visit(member.memberVal, depth + 1, maxLayer, flags, numbers, visitor)) return false;
    }
    return true;
}

// The last case reads the map data unchecked, relying on one of the four being set. The third pair
// of a map gives [2 key] and [2 val].
std::string NameOf(const LoopData& member) {
    if (member.stuffData_field) return "[F] " + member.stuffData_field->fieldInfo.name;
    if (member.stuffData_property) return "[P] " + member.stuffData_property->propertyInfo.name;
    if (member.stuffData_listStuff) return fmt::format("[{}]", member.stuffData_listStuff->index);
    const DictionaryStuffData& entry = *member.stuffData_dictionaryStuff;
    return fmt::format("[{} {}]", entry.index, entry.isKeyElseVal ? "key" : "val");
}

std::string DeclaredTypeOf(const LoopData& member) {
    if (member.stuffData_field) return member.stuffData_field->fieldInfo.type;
    if (member.stuffData_property) return member.stuffData_property->propertyInfo.type;
    return "Object";
}

std::string Print(const LoopData& member, Numbering& numbers) {
    // Comes first because an unreadable property carries an empty Value and would otherwise show
    // as null.
    if (member.stuffData_property && !member.stuffData_property->propertyInfo.canRead) return "無法讀取";
    const Value& value = member.memberVal;
    if (!value.isThere) return fmt::format("null{}{}>", TypeTagTitle, DeclaredTypeOf(member));
    // The first sight of an identity ends in its number, such as ~0~; later ones are just 同 ~0~,
    // pointing back to that line.
    const auto number = GetObjIdxFunc(numbers, value);
    if (number && number->looped) return fmt::format("同 ~{}~", number->idx);
    const std::string text = fmt::format("{}{}{}>", value.text, TypeTagTitle, value.type);
    return number ? fmt::format("{} ~{}~", text, number->idx) : text;
}

}  // namespace

void Loop(const Value& target, int maxLayer, int flags,
          const std::function<LoopFuncResult(const LoopData&)>& visitor) {
    Numbering numbers;
    Visit(target, 1, maxLayer, flags, numbers, visitor);
}

std::optional<LoopIdxData> GetObjIdxFunc(Numbering& numbers, const Value& value) {
    if (!value.isThere || !value.identity) return std::nullopt;
    // The size before insertion is the next free number, so numbers run 0, 1, 2 in order of first
    // sight. For a known key try_emplace changes nothing and the old number comes back.
    const auto [place, isNew] =
        numbers.try_emplace({value.identity, value.type}, static_cast<int>(numbers.size()));
    return LoopIdxData{place->second, !isNew};
}

std::string GetFieldLoopLog(const Value& target, int maxLayer) {
    std::string text = "尋訪物件所有變數值（[F] Field, [P] Property）：\n";
    text += target.isThere ? fmt::format("{}{}{}>", target.text, TypeTagTitle, target.type) : "null";
    // Separate from the numbers inside Loop: those already hold the member when the visitor runs,
    // so sharing them would make a first sight look like a repeat.
    Numbering numbers;
    // One layer more than is written out, so the visitor learns that something lies beyond the
    // limit. With maxLayer 2, Loop gets 3: layer 1 is written in full, and layer 2 gives the
    // notice instead.
    Loop(target, maxLayer + 1, Fields | Properties, [&](const LoopData& member) {
        const int depth = member.memberOwnerLayer;
        text += '\n' + std::string(static_cast<std::size_t>(depth) * 2, ' ');
        if (depth >= maxLayer) {
            text += "超出最大遞迴次數";
            // One notice then stands for all members of an object, while list items each write
            // their own.
            return LoopFuncResult::NextOwner;
        }
        text += NameOf(member) + " : " + Print(member, numbers);
        return LoopFuncResult::Continue;
    });
    return text + "\n<End>\n";
}

void LogFieldLoop(std::string_view title, const Value& target, int maxLayer, const Object* context) {
    Log::Write(Log::Level::Log, fmt::format("{}:\n{}", title, GetFieldLoopLog(target, maxLayer)), context);
}

void Getters::Add(PropertyStuffData property, Value value) {
    // What Hidden returns has neither identity nor open, so nothing inside the value can be
    // reached. A null stays null; a value whose text is 12345 becomes (5 bytes).
    if (IsSecret(property.propertyInfo.name) && value.isThere) value = parts::Hidden(value.text.size());
    LoopData& member = list.emplace_back();
    member.memberVal = std::move(value);
    member.stuffData_property = std::move(property);
}

// How each type is seen

namespace parts {

std::string Readable(std::string_view type) {
    constexpr std::string_view longName = "std::__cxx11::basic_string<char>";
    std::string name(type);
    for (auto at = name.find(longName); at != name.npos; at = name.find(longName))
        name.replace(at, longName.size(), "std::string");
    return name;
}

Value Text(std::string text, std::string type, const void* identity) {
    return {true, std::move(text), std::move(type), identity, nullptr};
}

Value Hidden(std::size_t length) {
    return Text(fmt::format("({} bytes)", length), "std::string", nullptr);
}

LoopData Item(int index, Value value) {
    LoopData member;
    member.memberVal = std::move(value);
    member.stuffData_listStuff = ListStuffData{index};
    return member;
}

LoopData Entry(int index, bool isKey, Value value) {
    LoopData member;
    member.memberVal = std::move(value);
    member.stuffData_dictionaryStuff = DictionaryStuffData{index, isKey};
    return member;
}

LoopData Field(std::string name, std::string type, Value value) {
    // Must come before name is moved into the field data.
    if (IsSecret(name) && value.isThere) value = Hidden(value.text.size());
    LoopData member;
    member.memberVal = std::move(value);
    member.stuffData_field = FieldStuffData{{std::move(name), std::move(type)}};
    return member;
}

// The getters were read when the Value was made, while bound fields, IsOn and IsActive are read at
// each opening. Getters are copied out, not moved, so that open can be called again.
Value OfComponent(const Component& component, std::vector<LoopData> getters) {
    const std::string kind(component.KindName());
    Value value = Text(component.object ? component.object->Path() : kind, kind, &component);
    value.open = [&component, getters = std::move(getters)] {
        Binder bind;
        const_cast<Component&>(component).Bind(bind);  // which only lists them
        std::vector<LoopData> members;
        for (const Binder::Field& field : bind.fields) {
            std::string text;
            field.kind->show(field.place, text);
            const std::string type(field.kind->type);
            members.push_back(Field(std::string(field.name), type, Text(std::move(text), type, nullptr)));
        }
        members.insert(members.end(), getters.begin(), getters.end());
        Getters own;
        own.Add("IsOn", [&] { return component.IsOn(); });
        own.Add("IsActive", [&] { return component.IsActive(); });
        members.insert(members.end(), own.list.begin(), own.list.end());
        return members;
    };
    return value;
}

namespace {

// The casts check nothing, so place must point at a field of the type that kind stands for. Array
// elements are read at once, not on opening.
Value OfColumn(tables::Kind kind, const void* place) {
    const auto list = [&]<class Element>(std::type_identity<Element>) {
        const NArray& array = *static_cast<const NArray*>(place);
        std::vector<LoopData> items;
        for (const Element& element : ListOf<Element>(array))
            items.push_back(Item(static_cast<int>(items.size()), ValueOf(element)));
        // The count is taken before items moves into open. An array without storage uses its
        // field's address as identity and so still gets a number.
        Value value = Text(fmt::format("{} elements", items.size()), FullName<std::vector<Element>>(),
                           array._ptr ? array._ptr : place);
        value.open = [items = std::move(items)] { return items; };
        return value;
    };
    switch (kind) {
        case tables::Kind::Int:
            return ValueOf(*static_cast<const std::int32_t*>(place));
        case tables::Kind::Float:
            return ValueOf(*static_cast<const float*>(place));
        case tables::Kind::Text:
            return ValueOf(*static_cast<const NString*>(place));
        case tables::Kind::Ints:
            return list(std::type_identity<std::int32_t>());
        case tables::Kind::Floats:
            return list(std::type_identity<float>());
        case tables::Kind::Texts:
            return list(std::type_identity<NString>());
    }
    return {};
}

}  // namespace

// Both row and place must outlive the Value, as columns are read on opening, each at place plus
// its offset.
Value OfRow(const tables::RowType& row, const void* place) {
    Value value = Text(std::string(row.name), std::string(row.name), nullptr);
    value.open = [&row, place] {
        // Indexed by the number of the column's kind, so the order must match tables::Kind.
        constexpr const char* types[] = {"int", "float", "string", "int[]", "float[]", "string[]"};
        std::vector<LoopData> members;
        for (const tables::Column& column : row.columns)
            members.push_back(
                Field(std::string(column.name), types[static_cast<int>(column.kind)],
                      OfColumn(column.kind, static_cast<const std::byte*>(place) + column.offset)));
        return members;
    };
    return value;
}

}  // namespace parts
}  // namespace FieldLog
