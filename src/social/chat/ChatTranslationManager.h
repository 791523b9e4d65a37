#pragma once

#include <cstdint>
#include <string>

#include "sdk/modules/services/JUXTranslator.h"

/// Has a line of the chat translated into the language of the device: `OnTranslateData` tells how it went,
/// with the type and the index that the caller gave.
class ChatTranslationManager : public Tracked {
public:
    static ChatTranslationManager& Instance();

    void GetTranslateText(const std::string& sourceText, std::int32_t chatType, std::int32_t chatIndex);

    // Any other texts. The service finds out what an empty source language is.

    void TranslateText(std::string sourceLanguage, std::string targetLanguage,
                       const JUX::JUXTranslationSource& chat, JUX::JUXTranslateSuccessDelegate success,
                       JUX::JUXTranslateFailDelegate fail);
    void TranslateNamedTexts(std::string sourceLanguage, std::string targetLanguage,
                             const std::vector<JUX::JUXTranslationNamedSource>& chats,
                             JUX::JUXTranslateSuccessDelegate success, JUX::JUXTranslateFailDelegate fail);

    /// The device's, as the service names it.
    static std::string getLanguageString();

private:
    static JUX::JUXTranslator& Translator(std::string sourceLanguage, std::string targetLanguage);
};
