#include "sdk/modules/services/JUXTranslator.h"

#include "engine/system/Json.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/LegacyServiceClient.h"
#include "sdk/core/service/ServiceURLMatcher.h"
#include "sdk/modules/services/ServiceFailures.h"

namespace JUX {
namespace {

constexpr const char* tag = "JUXTranslatorService";
constexpr const char* refused = "250101";
constexpr const char* noNetwork = "250102";
constexpr const char* badData = "250103";

/// Empty when it can't be written.
std::string ToText(const Json& texts, int indent) {
    try {
        return texts.dump(indent);
    } catch (const std::exception& error) {
        UniformLogger::Exception(tag, "", error);
        return {};
    }
}

JUXTranslationSet::Entry ReadEntry(const Json& entry, bool detect) {
    return {JsonText(entry.at("t")), detect ? JsonText(entry.at("l")) : ""};
}

void ReadTexts(const Json& data, JUXTranslationSet& set) {
    const bool detect = set.sourceLanguage.empty();
    if (set.type == JUXTranslationType::Normal) {
        for (const Json& entry : data.get_ref<const Json::array_t&>())
            set.list.push_back(ReadEntry(entry, detect));
        return;
    }
    for (const auto& [name, entry] : data.get_ref<const Json::object_t&>()) {
        UniformLogger::Info(tag, "key:" + name);
        set.map[name] = ReadEntry(entry, detect);
    }
}

/// Puts what came into the set; or says what went wrong.
JUXError ReadAnswer(const std::string& text, JUXTranslationSet& set) {
    try {
        const Json answer = ParseJson(text);
        if (answer.contains("error"))
            return JUXError::Instantiated(refused, "10",
                                          static_cast<int>(JsonInt(answer["error"].at("code"))));
        ReadTexts(answer.at("data"), set);
        return JUXError::NoneError();
    } catch (const std::exception& error) {
        constexpr int unreadable = 302;
        UniformLogger::Exception(tag, "", error);
        return JUXError::Instantiated(badData, "20", unreadable);
    }
}

}  // namespace

std::optional<JUXTranslation> JUXTranslationSet::GetByIndex(int index) {
    const auto place = static_cast<std::size_t>(index);
    if (index < 0 || place >= list.size() || place >= translationSources.size()) return std::nullopt;
    if (!list[place].l.empty()) sourceLanguage = list[place].l;
    return JUXTranslation{list[place].t, language, sourceLanguage, translationSources[place]};
}

JUXTranslator::JUXTranslator() : translatorSecretKey(SecretKeyHelper::Mix(configuration.SecretKey)) {}

void JUXTranslator::TranslateText(const JUXTranslationSource& source, JUXTranslateSuccessDelegate success,
                                  JUXTranslateFailDelegate fail) const {
    constexpr int indent = 2;
    Translate(ToText(Json::array({source.text}), indent),
              {.type = JUXTranslationType::Normal, .translationSources = {source}}, success, fail);
}

void JUXTranslator::TranslateNamedTexts(const std::vector<JUXTranslationNamedSource>& sources,
                                        JUXTranslateSuccessDelegate success,
                                        JUXTranslateFailDelegate fail) const {
    Json texts = Json::array();
    for (const JUXTranslationNamedSource& source : sources)
        texts.push_back({{source.name, source.text}});
    constexpr int compact = -1;
    Translate(ToText(texts, compact),
              {.type = JUXTranslationType::Name, .translationSources = {sources.begin(), sources.end()}},
              success, fail);
}

void JUXTranslator::Translate(const std::string& texts, JUXTranslationSet asked,
                              JUXTranslateSuccessDelegate success, JUXTranslateFailDelegate fail) const {
    constexpr int connectTimeOut = 5000, readTimeOut = 15000;
    UniformLogger::Info(tag, std::to_string(connectTimeOut));
    asked.sourceLanguage = sourceLanguage;
    asked.language = targetLanguage;
    const std::string timestamp = std::to_string(DateTimeHelper::GetNowTimeStamp() / 1000);
    const Parameters form{{"gameId", configuration.GameId},
                          {"source", sourceLanguage},
                          {"target", targetLanguage},
                          {"detect", sourceLanguage.empty() ? "1" : "0"},
                          {"texts", texts},
                          {"timestamp", timestamp},
                          {"signature", SignatureUtils::HamcMd5(texts + timestamp, translatorSecretKey)}};
    const auto answered = [=](const JUXError& error, int, const std::string& text) {
        JUXTranslationSet set = asked;
        constexpr TransportCodes codes{noNetwork, badData, refused};
        const JUXError failure = error.IsOccurred() ? FailureOf(error, codes) : ReadAnswer(text, set);
        if (failure.IsNone())
            success(set);
        else
            fail(failure, asked.translationSources);
    };
    ServiceFactory::CreateService(configuration.GameId, UDIDManager::SharedInstance().GetUDID())
        .PostRequest(TranslationServiceURLMatcher().URL() + "/api/translate.php", form, connectTimeOut,
                     readTimeOut, DefaultRequestHeaders(), {this, answered});
}

}  // namespace JUX
