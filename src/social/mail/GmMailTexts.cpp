/*
 * Keeps the texts of GM letters, which are fetched one at a time from a web service. A lookup that
 * finds nothing queues a request; the answer is parsed by `ParseJsonAndKeepMailDict`, stored under
 * game and text number, and announced with `OnGmMailText`. Until then `WordsOf` gives the number
 * in place of the words.
 */
#include "social/mail/GmMailTexts.h"

#include <exception>
#include <utility>

#include "common/StringHelper.h"
#include "engine/core/Log.h"
#include "engine/system/Json.h"
#include "engine/system/Settings.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "social/mail/PlayerMail.h"
#include "social/mail/WebServiceManager.h"

PLAYER_PART(GmMailTexts);

namespace {

std::string GameId() {
    return Settings::GetText("current_gameid");
}
std::string KeyOf(const std::string& gameId, const std::string& textId) {
    return gameId + "_" + textId;
}

/// Numbers may come as texts. Empty without such a member.
std::string TextOf(const Json& data, const char* name) {
    const auto found = data.find(name);
    return found == data.end() ? "" : JsonText(*found);
}

}  // namespace

void HttpMailTextInfo::UpdateMailInfo(std::string httpTitle, std::string httpContent) {
    MailTitle = std::move(httpTitle);
    MailContent = std::move(httpContent);
}

// The pointer leads into the map. Adding other texts doesn't move it, but a newer answer for the
// same text changes the words behind it. Without a game id there is no result.
const HttpMailTextInfo* GmMailTexts::GetMailInfo(std::int32_t gmTextID) const {
    const std::string gameId = GameId();
    const auto found = _gmMailTextInfos.find(KeyOf(gameId, std::to_string(gmTextID)));
    return gameId.empty() || found == _gmMailTextInfos.end() ? nullptr : &found->second;
}

// One number, `_titleID`, finds both title and content of a GM letter. If text 7 is missing, both
// read "7", and each further call asks for it again.
HttpMailTextInfo GmMailTexts::WordsOf(const MailData& mail) {
    if (mail._mailType != Protocol::eMailType::GM) return {mail._title, mail._content};
    if (const auto* info = PlayerData::Of<GmMailTexts>().GetMailInfo(mail._titleID)) return *info;
    SendGmMailTextIDToWebService(mail._titleID);
    return {std::to_string(mail._titleID), std::to_string(mail._titleID)};
}

void GmMailTexts::updateGmMailTextByTextID(std::int32_t textID) const {
    if (!GameId().empty() && !GetMailInfo(textID)) SendGmMailTextIDToWebService(textID);
}

void GmMailTexts::LoginAllGmMailTexts() const {
    for (const MailData& mail : Letters().Mails())
        if (mail._mailType == Protocol::eMailType::GM) updateGmMailTextByTextID(mail._titleID);
}

// An empty address means there is no service, so nothing is queued.
void GmMailTexts::SendGmMailTextIDToWebService(std::int32_t gmTextID) {
    if (GMMailURL().empty()) return;
    WebServiceManager::Instance().AddWebServiceQueue(UseWebType::MailText,
                                                     StringHelper::Format(GMMailURL(), GameId(), gmTextID));
}

void GmMailTexts::ParseJsonAndKeepMailDict(const std::string& JsonData) {
    std::string gameId, textId, title, content;
    try {
        const Json answer = ParseJson(JsonData);
        // Tested from left to right: `data` is only looked into once the answer is known to be an
        // object that has it.
        if (!answer.is_object() || !answer.contains("data") || !answer["data"].is_object()) return;
        const Json& data = answer["data"];
        gameId = TextOf(data, "game_id");
        textId = TextOf(data, "text_id");
        title = TextOf(data, "title");
        content = TextOf(data, "content");
    } catch (const std::exception& error) {
        return Log::Error("The text of a letter can't be read: {}", error.what());
    }
    // Both numbers are needed for the key, while a missing title or content is kept as empty text.
    if (gameId.empty() || textId.empty()) return;
    HttpMailTextInfo& info = _gmMailTextInfos[KeyOf(gameId, textId)];
    // The same words again raise no event. A new entry starts out empty, so an answer with neither
    // title nor content is stored silently and counts as fetched from then on.
    if (info.MailTitle == title && info.MailContent == content) return;
    info.UpdateMailInfo(std::move(title), std::move(content));
    ZOREvent::Raise(OnGmMailText{});
}
