/*
 * Asks the SDK's translator for texts in another language. `GetTranslateText` serves the chat: it
 * sends one line and turns either outcome into an `OnTranslateData` event, while the other two
 * methods hand the result straight to the caller's delegates. All requests pass through
 * `Translator`, which sets the pair of languages first.
 */
#include "social/chat/ChatTranslationManager.h"

#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "events/ServiceEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "sdk/core/framework/ModulesManager.h"

using namespace JUX;

ChatTranslationManager& ChatTranslationManager::Instance() {
    // Created on first use and never deleted, so it also outlives the destruction of static
    // objects at exit.
    static ChatTranslationManager& instance = *new ChatTranslationManager;
    return instance;
}

// Any language but the Chinese ones falls back to English: a device set to French gets "en".
std::string ChatTranslationManager::getLanguageString() {
    using enum Device::Language;
    const Device::Language language = Device::SystemLanguage();
    if (language == Chinese || language == ChineseSimplified) return "zh-CN";
    return language == ChineseTraditional ? "zh-TW" : "en";
}

void ChatTranslationManager::GetTranslateText(const std::string& sourceText, std::int32_t chatType,
                                              std::int32_t chatIndex) {
    constexpr const char* noTranslation = "250103";
    // Type and index are captured by value, since the answer may come after this method has
    // returned. The failure is reported twice: as a hint with the error, and as `OnTranslateData`
    // with false, so whoever waits for this line gets an answer too.
    const auto translateFailure = [=](const JUXError& error, const std::vector<JUXTranslationSource>&) {
        ZOREvent::Raise(RequestErrorHint{error});
        ZOREvent::Raise(OnTranslateData{false, "", chatType, chatIndex});
    };
    // A success with an empty set has no text to show, so it takes the path of a failure.
    const auto translateSuccess = [=](JUXTranslationSet set) {
        const auto first = set.GetByIndex(0);
        if (!first) return translateFailure(JUXError::Error(noTranslation), {});
        Log::Warning("check Source : {}  check translation : {}", first->sourceLanguage, first->text);
        ZOREvent::Raise(OnTranslateData{true, first->text, chatType, chatIndex});
    };
    TranslateText("", getLanguageString(), {sourceText}, {this, translateSuccess}, {this, translateFailure});
}

// The languages are settings of the translator and not arguments of a request, so both are set
// before the reference is handed on.
JUXTranslator& ChatTranslationManager::Translator(std::string sourceLanguage, std::string targetLanguage) {
    JUXTranslator& translator = ModulesManager::ShareInstance().GetTranslator();
    translator.SetSourceLanguage(std::move(sourceLanguage));
    translator.SetTargetLanguage(std::move(targetLanguage));
    return translator;
}

void ChatTranslationManager::TranslateText(std::string sourceLanguage, std::string targetLanguage,
                                           const JUXTranslationSource& chat,
                                           JUXTranslateSuccessDelegate success,
                                           JUXTranslateFailDelegate fail) {
    Translator(std::move(sourceLanguage), std::move(targetLanguage))
        .TranslateText(chat, std::move(success), std::move(fail));
}

// All the texts share one pair of languages; those for another target need a call of their own.
void ChatTranslationManager::TranslateNamedTexts(std::string sourceLanguage, std::string targetLanguage,
                                                 const std::vector<JUXTranslationNamedSource>& chats,
                                                 JUXTranslateSuccessDelegate success,
                                                 JUXTranslateFailDelegate fail) {
    Translator(std::move(sourceLanguage), std::move(targetLanguage))
        .TranslateNamedTexts(chats, std::move(success), std::move(fail));
}
