/*
 * Filters what is typed into the `TextField` on the same node, one character at a time. The
 * "allows" key of a node adds the component and sets its type, and the type picks a list of ICU
 * set patterns. A character found in one of these sets is exchanged for a replacement or dropped.
 */
#include "ui/dialog/UIInputField.h"

#include <algorithm>

#include <unicode/uniset.h>

#include "data/StringReader.h"
#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/system/Unicode.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Fields.h"

COMPONENT(UIInputField);

namespace {

// In the order of the enumerators of `CheckIllegalType`, one name for each.
constexpr std::string_view typeNames[] = {"Name", "GuildSearch", "Announcement", "PlayerName"};

constexpr const char* beyondBasicPlane = "[\\U00010000-\\U0010FFFF\\p{Cs}]";  // emoji and the like
constexpr const char* otherSymbols = "[\\p{So}]";
// All but letters, nonspacing marks, decimal digits and connector punctuation; the underscore,
// which belongs to the last group, is put back among the refused. So "é" and "7" pass, "-" and "_"
// don't.
constexpr const char* noWord = "[[^\\p{L}\\p{Mn}\\p{Nd}\\p{Pc}]_]";
constexpr const char* spaces = "[\\p{Zs}]";

}  // namespace

template <>
struct FieldTraits<CheckIllegalType> : NamedField<CheckIllegalType, typeNames> {};

static const AtStart allowsKey([] {
    RegisterNodeKey("allows", [](Object& node, const Json& value, const FieldReader& reader) {
        FieldTraits<CheckIllegalType>::Read(node.GetOrAdd<UIInputField>()->IllegalType, value, reader);
    });
});

void UIInputField::Bind(Binder& bind) {
    BIND_FIELDS(bind, IllegalType);
}

void UIInputField::Created() {
    SetIllegalType();
    auto* field = object->Get<TextField>();
    if (!field) return Log::Write(Log::Level::Error, "an input field without a text field", object);
    field->filter = [this](const std::string&, int, char32_t letter) {
        return OnValidateInputCheckIllegal(letter);
    };
}

// Assigns the whole list, so patterns added through `AddIllegal` are gone after this call.
void UIInputField::SetIllegalType() {
    if (IllegalType == CheckIllegalType::Name)
        _illegalList = {beyondBasicPlane, noWord, spaces};
    else
        _illegalList = {beyondBasicPlane, otherSymbols};
}

bool UIInputField::CheckHasIllegal(std::string_view addedString) const {
    // Compared by code points, not bytes: a character above U+FFFF is one element here and can
    // match `beyondBasicPlane`. An empty text has nothing illegal.
    const std::u32string letters = Unicode::FromUtf8(addedString);
    return std::any_of(_illegalList.begin(), _illegalList.end(), [&](const std::string& pattern) {
        UErrorCode error = U_ZERO_ERROR;
        const icu::UnicodeSet refused(icu::UnicodeString::fromUTF8(pattern), error);
        return std::any_of(letters.begin(), letters.end(),
                           [&](char32_t letter) { return refused.contains(static_cast<UChar32>(letter)); });
    });
}

char32_t UIInputField::OnValidateInputCheckIllegal(char32_t addedChar) const {
    if (!CheckHasIllegal(Unicode::ToUtf8({&addedChar, 1}))) return addedChar;
    const std::u32string standIn = Unicode::FromUtf8(StringReader::GetString(1810208));
    // The filter gives back one character, so the replacement serves only if it is exactly one
    // code point long.
    return standIn.size() == 1 ? standIn[0] : 0;
}
