// For trying what features ask of the maker's services, without them: `report a rude word` reports the
// neighbour for that, `translate zh-TW Cancel` shows it in the other language, `ticket` opens the help desk,
// `rate` asks the player for a review, and after `event login 100` so many such events have happened in the
// game.

#include <sstream>

#include "account/sdk/BraskData.h"
#include "account/sdk/EventCollectionHelper.h"
#include "engine/core/AtStart.h"
#include "engine/script/Script.h"
#include "events/ServiceEvents.h"
#include "events/ZOREvent.h"
#include "sdk/core/framework/ModulesManager.h"
#include "sdk/modules/services/JUXTranslator.h"
#include "ui/dialog/UIPromptMessage.h"

static void ShowTranslation(JUX::JUXTranslationSet set) {
    if (const auto translation = set.GetByIndex(0)) UIPromptMessage::StackMsg(translation->text);
}
static void ShowError(const JUX::JUXError& error, const std::vector<JUX::JUXTranslationSource>&) {
    ZOREvent::Raise(RequestErrorHint{error});
}

static void PushEvents(const std::string& rest) {
    std::istringstream words(rest);
    std::string name;
    int count = 1;
    words >> name >> count;
    for (count = words ? count : 1; count > 0; --count)
        EventCollectionHelper::SharedInstance().Push(JUX::JUXEvent(name), JUX::JUXEventEscalation::None);
}

static const AtStart serviceCommands([] {
    Script::AddCommand("event", &PushEvents);
    Script::AddCommand("report", [](const std::string& words) {
        ZOREvent::Raise(RequestReport{"900001", "Robin", words});
    });
    Script::AddCommand("translate", [](const std::string& rest) {
        std::istringstream words(rest);
        std::string language, text;
        std::getline(words >> language >> std::ws, text);
        JUX::JUXTranslator& translator = JUX::ModulesManager::ShareInstance().GetTranslator();
        translator.SetTargetLanguage(language);
        translator.TranslateText({text}, &ShowTranslation, &ShowError);
    });
    Script::AddCommand("ticket", [](const std::string&) { ZOREvent::Raise(RequestTicket{}); });
    Script::AddCommand("rate", [](const std::string&) { BraskData::Instance().AppRating(); });
});
