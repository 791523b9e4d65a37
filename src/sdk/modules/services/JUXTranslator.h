#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "sdk/core/foundation/OrderedMap.h"
#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"

namespace JUX {

struct JUXTranslationSource {
    const std::string& GetText() const { return text; }

    std::string text;
};
struct JUXTranslationNamedSource : JUXTranslationSource {
    const std::string& GetName() const { return name; }

    std::string name;
};

/// One translated text.
struct JUXTranslation {
    const std::string& GetText() const { return text; }
    const std::string& GetSourceLanguage() const { return sourceLanguage; }
    void SetSourceInfo(std::string itsLanguage, JUXTranslationSource from) {
        sourceLanguage = std::move(itsLanguage);
        source = std::move(from);
    }

    std::string text;
    std::string language;
    std::string sourceLanguage;
    JUXTranslationSource source;
};

enum class JUXTranslationType : std::int32_t { Normal, Name };

/// What one request brought.
struct JUXTranslationSet {
    struct Entry {
        std::string t;  // the translated text
        std::string l;  // the language that it was in, when the service found that out
    };

    /// None when there is no translation at that place, as in a set of named texts.
    std::optional<JUXTranslation> GetByIndex(int index);
    void SetList(std::vector<Entry> entries) { list = std::move(entries); }
    void SetMap(std::map<std::string, Entry> entries) { map = std::move(entries); }

    JUXTranslationType type = JUXTranslationType::Normal;
    std::string sourceLanguage;  // empty until it is known
    std::string language;
    std::vector<JUXTranslationSource> translationSources;
    std::vector<Entry> list;
    std::map<std::string, Entry> map;  // of named texts
};
using JUXTranslateSuccessDelegate = Callback<void(JUXTranslationSet set)>;
using JUXTranslateFailDelegate =
    Callback<void(const JUXError& error, const std::vector<JUXTranslationSource>& sources)>;

/// Translates players' texts:
///
///     JUXTranslator& translator = ModulesManager::ShareInstance().GetTranslator();
///     translator.SetTargetLanguage("en");
///     translator.TranslateText({line}, {this, &ChatLine::ShowTranslation}, {this, &ChatLine::ShowError});
class JUXTranslator : public AbstractBaseModule {
public:
    JUXTranslator();

    /// Such as "en" or "zh-CN"; the service finds out what an empty one is. Both hold for the requests that
    /// come after.
    void SetSourceLanguage(std::string language) { sourceLanguage = std::move(language); }
    void SetTargetLanguage(std::string language) { targetLanguage = std::move(language); }

    void TranslateText(const JUXTranslationSource& source, JUXTranslateSuccessDelegate success,
                       JUXTranslateFailDelegate fail) const;
    /// Several in one request.
    void TranslateNamedTexts(const std::vector<JUXTranslationNamedSource>& sources,
                             JUXTranslateSuccessDelegate success, JUXTranslateFailDelegate fail) const;
    void Destroy() override {}

private:
    Parameters GeneratePostParameters(const std::string& texts) const;
    void Translate(const std::string& texts, JUXTranslationSet asked, JUXTranslateSuccessDelegate success,
                   JUXTranslateFailDelegate fail) const;

    std::string translatorSecretKey;
    std::string sourceLanguage;
    std::string targetLanguage;
};

}  // namespace JUX
