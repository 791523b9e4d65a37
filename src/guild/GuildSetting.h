#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Component.h"

class DropDownItem;
class Guild;
class Picture;
class TextField;

namespace Protocol::Outer::Guild {
struct GuildSettingPacket;
}

enum class SettingUIType : std::int32_t { Create, Setting };

/// The form with a guild's name, words, emblem and settings, for a new one and for the player's own. Its
/// fields are nodes below it, of the same names.
class GuildSetting : public Component {
public:
    /// Once, before all else.
    void InitGuildSettingData(SettingUIType type);

    // A new guild

    void InitCreateGuildSettingUI(std::int32_t emblemBack, std::int32_t emblemFront);
    /// The name isn't allowed.
    void ResetNameInputText();
    /// The name has been checked since it was typed.
    bool NameCanUse = false;
    void CreateGuildToServer() const;

    // A guild that there is

    void UpdateGuildSettingUI(const Guild& guild);
    /// Whether the player may change anything.
    void UpdateAuthoritySetting(bool isAllowed);
    void GuildSettingToServer() const;
    /// The player's guild has what is chosen, without asking the server.
    void SaveGuildSettingData() const;

    // The emblem: full keys of `GuildEmblem`

    void UpdateEmblemUI(std::int32_t emblemBack, std::int32_t emblemFront);
    std::int32_t EmblemBackID = 0, EmblemFrontID = 0;

    void Bind(Binder& bind) override;

private:
    void initTableSetting();
    void initDropdown();
    void Input_EndGuildName(std::string name);
    void Input_EndGuildPost(std::string words);
    void BtnClick_CheckNameCanUse();
    void SetNameChecked(bool isChecked, bool showsCheck);
    Protocol::Outer::Guild::GuildSettingPacket Chosen() const;

    Ref<TextField> GuildNameInput, AnnouncementInput;
    Ref<Picture> CreateEmblemBack, CreateEmblemFront;
    Ref<Object> CheckBtnObj;
    Ref<DropDownItem> Style, JoinSetting, LevelLimit, Language;

    // In the order of their entries
    std::vector<std::int32_t> _levelLimitList;
    std::vector<std::int32_t> _languageList;  // full keys of `LanguageSetting`
};
