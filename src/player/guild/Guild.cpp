/*
 * Copies the server's guild records into a Guild. The full record and the one for lists share
 * their basic fields, which one template copies; the full one adds experience, announcement, style
 * and money.
 */
#include "player/guild/Guild.h"

#include "protocol/records/social/GuildRecords.h"
#include "ui/UIManagerC.h"

namespace {

/// What lists tell, too.
template <class Record>
void TakeShared(Guild& guild, const Record& data) {
    // Both record types name these fields alike. PresidentName isn't among them and keeps its
    // value.
    guild.GuildID = data.Id;
    guild.GuildLevel = data.Lv;
    guild.GuildName = data.Name;
    guild.MemberCount = data.MemberCount;
    guild.SaveGuildEmblem(data.EmblemBack, data.EmblemFront);
    guild.JoinRule = data.JoinRule;
    guild.JoinLevel = data.JoinLevel;
    guild.Language = data.Language;
    guild.PresidentId = data.PresidentId;
}

}  // namespace

void Guild::UpdateGuild(const Protocol::Outer::Guild::GuildMainData& data) {
    TakeShared(*this, data);
    GuildExp = data.Exp;
    Announcement = data.Announcement;
    Style = data.Style;
    GuildMoney = data.Money;
}

// Experience, announcement, style and money stay as they were.
void Guild::UpdateGuildBySimplePacket(const Protocol::Outer::Guild::GuildSimpleDataPacket& data) {
    TakeShared(*this, data);
}

void Guild::SaveGuildSetting(const Protocol::Outer::Guild::GuildSettingPacket& setting) {
    Announcement = setting.Announcement;
    Style = setting.Style;
    JoinRule = setting.JoinRule;
    JoinLevel = setting.JoinLevel;
    Language = setting.Language;
}

std::string Guild::GetGuildString() const {
    return GuildID == 0 ? std::string() : UIManagerC::GetGuildStringByID(GuildID);
}
