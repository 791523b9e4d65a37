#pragma once

#include <cstdint>
#include <map>
#include <string>

/// Where the maker's web service has these texts: {0} is the game, {1} the text. Empty when there is no such
/// service. The account's configuration tells.
const std::string& GMMailURL();

struct MailData;

struct HttpMailTextInfo {
    std::string MailTitle, MailContent;
    void UpdateMailInfo(std::string httpTitle, std::string httpContent);
};

/// The words of letters from the game's makers: `PlayerData::Of<GmMailTexts>()`. They are no texts of the
/// game; each is fetched from the maker's web service. `OnGmMailText` tells that one is there.
class GmMailTexts {
public:
    /// Null while it isn't there.
    const HttpMailTextInfo* GetMailInfo(std::int32_t gmTextID) const;

    /// The words of any letter. Those that aren't there are asked for; until they come, a number stands for
    /// them.
    static HttpMailTextInfo WordsOf(const MailData& mail);

    /// Fetches a text that isn't there.
    void updateGmMailTextByTextID(std::int32_t textID) const;
    /// The same for all letters.
    void LoginAllGmMailTexts() const;
    /// Fetches it in any case.
    static void SendGmMailTextIDToWebService(std::int32_t gmTextID);

    /// What the service answers: {"data": {"game_id", "text_id", "title", "content"}}. Anything else is
    /// passed over.
    void ParseJsonAndKeepMailDict(const std::string& JsonData);

private:
    std::map<std::string, HttpMailTextInfo> _gmMailTextInfos;  // by game and text: "1001_7"
};
