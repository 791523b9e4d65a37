/*
 * Runs the form for a guild's settings, both for founding one and for changing one.
 * InitGuildSettingData comes first: it reads the choices, fills the drop-downs and limits the text
 * fields. Then either InitCreateGuildSettingUI empties the form or UpdateGuildSettingUI fills it
 * from a guild. Chosen turns the controls back into a packet, which is sent to the server or saved
 * in GuildData. Drop-downs deal in places, so the lists of levels and languages must keep the
 * order of their entries.
 */
#include "guild/GuildSetting.h"

#include <algorithm>

#include "common/StringHelper.h"
#include "data/GameDataManager.h"
#include "data/LangList.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Binder.h"
#include "engine/system/Unicode.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Picture.h"
#include "guild/GuildEmblems.h"
#include "player/PlayerData.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildRequests.h"
#include "protocol/records/social/GuildRecords.h"
#include "ui/dialog/UIHint.h"
#include "ui/widgets/DropDownItem.h"

COMPONENT(GuildSetting);

using Protocol::Outer::Guild::GuildSettingPacket;

void GuildSetting::Bind(Binder& bind) {
    BIND_FIELDS(bind, GuildNameInput, AnnouncementInput, CreateEmblemBack, CreateEmblemFront, CheckBtnObj,
                Style, JoinSetting, LevelLimit, Language);
    BIND_HANDLERS(bind, BtnClick_CheckNameCanUse);
}

// So many bytes are too many.
static constexpr std::size_t tooLongName = 25, tooLongPost = 145;

/// What would be cut off in the end can't be typed.
static void Limit(TextField& field, std::size_t tooLong) {
    // Counts bytes in UTF-8, not letters, and answers with a zero letter to refuse one. With a
    // limit of 25, a name of 22 bytes takes another "a" but not a Chinese character of three
    // bytes, which would reach 25.
    field.filter = [=](const std::string& text, int, char32_t letter) {
        return text.size() + Unicode::ToUtf8({&letter, 1}).size() < tooLong ? letter : U'\0';
    };
}

// The lists have to be read before the drop-downs are filled from them. The name can be edited
// only for a new guild, so only then is its end of editing listened to.
void GuildSetting::InitGuildSettingData(SettingUIType type) {
    initTableSetting();
    initDropdown();
    Limit(*GuildNameInput, tooLongName);
    Limit(*AnnouncementInput, tooLongPost);
    GuildNameInput->SetUsable(type == SettingUIType::Create);
    if (type == SettingUIType::Create) GuildNameInput->endEdit.Add({this, &GuildSetting::Input_EndGuildName});
    AnnouncementInput->endEdit.Add({this, &GuildSetting::Input_EndGuildPost});
}

void GuildSetting::initTableSetting() {
    constexpr std::int32_t languages = 3'010'000;
    // Cleared so that a second call doesn't double the values and put them out of step with the
    // entries.
    _levelLimitList.clear();
    GameDataManager::LoopTable<GuildLevelLimit>(
        [this](const GuildLevelLimit& row) { _levelLimitList.push_back(row.LevelLimit); });
    _languageList.clear();
    // The order here is the order on the screen; each key is 3,010,000 plus the number of the
    // language.
    for (const LangList language : {LangList::Eng, LangList::Chs, LangList::Cht})
        _languageList.push_back(languages + static_cast<std::int32_t>(language));
}

void GuildSetting::initDropdown() {
    constexpr std::int32_t anyLevel = 1810826, fromLevel = 1810827;
    for (const auto& choice : {Style, JoinSetting, LevelLimit, Language})
        choice->InitSetting();
    // Styles and join rules are counted from 0 without gaps, and their texts follow one another.
    // An entry's place is therefore the value itself, which lets the rest of the form cast between
    // the two.
    for (std::int32_t style = 0; style < static_cast<std::int32_t>(eGuildStyle::Max); ++style)
        Style->AddEntry(StringReader::GetString(GuildData::FIRST_STYLE_LANGUAGE_ID + style));
    for (std::int32_t rule = 0; rule < static_cast<std::int32_t>(eGuildJoinRule::Max); ++rule)
        JoinSetting->AddEntry(StringReader::GetString(GuildData::FIRST_JOIN_LANGUAGE_ID + rule));
    // One entry for each level, in the order of the list, so that a place can be turned back into
    // its level. Level 0 gets a text without a number.
    for (const std::int32_t level : _levelLimitList)
        LevelLimit->AddEntry(level == 0 ? StringReader::GetString(anyLevel)
                                        : StringReader::GetString(fromLevel, level));
    for (const std::int32_t key : _languageList) {
        const auto row = GameDataManager::GetData<LanguageSetting>(key, Key::Full);
        // A language without a row still gets an entry, an empty one, or all later places would
        // point to the wrong language.
        Language->AddEntry(row ? StringReader::GetString(row->LanguageName) : std::string());
    }
}

// A new guild

void GuildSetting::InitCreateGuildSettingUI(std::int32_t emblemBack, std::int32_t emblemFront) {
    ResetNameInputText();
    AnnouncementInput->SetValueQuietly("");
    for (const auto& choice : {Style, JoinSetting, LevelLimit, Language})
        choice->SetValueQuietly(0);
    UpdateEmblemUI(emblemBack, emblemFront);
}

// The flag and the button are set together but are not opposites: an empty name is unchecked and
// yet shows no button.
void GuildSetting::SetNameChecked(bool isChecked, bool showsCheck) {
    NameCanUse = isChecked;
    if (CheckBtnObj) CheckBtnObj->SetActive(showsCheck);
}
void GuildSetting::ResetNameInputText() {
    GuildNameInput->SetValueQuietly("");
    SetNameChecked(false, false);
}
// Any finished edit undoes an earlier check, even if the name is the same as before, and brings
// the button back.
void GuildSetting::Input_EndGuildName(std::string name) {
    GuildNameInput->SetValueQuietly(StringHelper::ClipByBytes(name, tooLongName));
    SetNameChecked(false, true);
}
// Decides without asking the server: a name that isn't empty counts as usable and the button goes
// away. An empty one brings a hint and leaves the button as it is.
void GuildSetting::BtnClick_CheckNameCanUse() {
    constexpr std::int32_t nameIsMissing = 1810089;
    if (!GuildNameInput->Value().empty()) return SetNameChecked(true, false);
    NameCanUse = false;
    UIHint::ShowHint(HintType::Yes, nameIsMissing);
}
void GuildSetting::Input_EndGuildPost(std::string words) {
    AnnouncementInput->SetValueQuietly(StringHelper::ClipByBytes(words, tooLongPost));
}

// Sends what the form holds. NameCanUse isn't looked at here, so that is up to the caller.
void GuildSetting::CreateGuildToServer() const {
    ZORProtocol::Request_Q_CreateGuild({GuildNameInput->Value(), {EmblemBackID, EmblemFrontID}, Chosen()});
}

// A guild that there is

/// The entry of a value; the first one for a value that there isn't.
static int PlaceOf(std::int32_t value, const std::vector<std::int32_t>& values) {
    // For the values 0, 10 and 20, a 20 gives place 2, while a 15 isn't found and gives place 0.
    const auto found = std::ranges::find(values, value);
    return found == values.end() ? 0 : static_cast<int>(found - values.begin());
}

void GuildSetting::UpdateGuildSettingUI(const Guild& guild) {
    GuildNameInput->SetValueQuietly(guild.GuildName);
    AnnouncementInput->SetValueQuietly(guild.Announcement);
    Style->SetValueQuietly(static_cast<int>(guild.Style));
    JoinSetting->SetValueQuietly(static_cast<int>(guild.JoinRule));
    // Levels and languages are kept as values and not as places, so they have to be looked up,
    // unlike the two enums above.
    LevelLimit->SetValueQuietly(PlaceOf(guild.JoinLevel, _levelLimitList));
    Language->SetValueQuietly(PlaceOf(guild.Language, _languageList));
    UpdateEmblemUI(guild.EmblemBack, guild.EmblemFront);
    // A guild that exists has its name already, so it counts as checked and no button is offered.
    SetNameChecked(true, false);
}

// Leaves the name alone, because InitGuildSettingData has already settled whether that can be
// edited.
void GuildSetting::UpdateAuthoritySetting(bool isAllowed) {
    AnnouncementInput->SetUsable(isAllowed);
    for (const auto& choice : {Style, JoinSetting, LevelLimit, Language})
        choice->UpdateSelectObjsByAuthority(isAllowed);
}

/// 0 without any entries.
static std::int32_t ValueAt(const DropDownItem& choice, const std::vector<std::int32_t>& values) {
    // A place below zero becomes a huge number in this cast, so the one test below catches -1 as
    // well as a place past the end.
    const auto place = static_cast<std::size_t>(choice.Value());
    return place < values.size() ? values[place] : 0;
}

// The values are given by position, so their order must follow the fields of the packet. Name and
// emblem aren't among them; CreateGuildToServer adds those itself.
GuildSettingPacket GuildSetting::Chosen() const {
    return {AnnouncementInput->Value(), static_cast<eGuildStyle>(Style->Value()),
            static_cast<eGuildJoinRule>(JoinSetting->Value()), ValueAt(*LevelLimit, _levelLimitList),
            ValueAt(*Language, _languageList)};
}

void GuildSetting::GuildSettingToServer() const {
    ZORProtocol::Request_Q_ChangeSetting(Chosen());
}

// Changes only the player's own copy. It reads the controls anew, so it matches what
// GuildSettingToServer sent only if nobody has changed them in between.
void GuildSetting::SaveGuildSettingData() const {
    PlayerData::Of<GuildData>().PlayerGuild.SaveGuildSetting(Chosen());
}

// The emblem

void GuildSetting::UpdateEmblemUI(std::int32_t emblemBack, std::int32_t emblemFront) {
    // The keys are kept because the pictures can't give them back, and CreateGuildToServer sends
    // them.
    EmblemBackID = emblemBack;
    EmblemFrontID = emblemFront;
    ShowEmblem(CreateEmblemBack.Get(), emblemBack);
    ShowEmblem(CreateEmblemFront.Get(), emblemFront);
}
