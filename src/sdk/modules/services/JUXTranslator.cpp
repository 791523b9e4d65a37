/*
 * Turns players' texts into a signed request to the translation service, and its JSON answer into
 * a JUXTranslationSet or an error. Both public methods write their texts as JSON and prepare a set
 * that holds the sources; Translate adds the languages, posts the form and keeps the set for the
 * answer's handler. The set's type chooses the parser: an array for plain texts, an object keyed
 * by name for named ones. The parsers report trouble by throwing, and AnalysisTranslateResult
 * turns that into an error.
 */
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

constexpr const char* translatorTag = "JUXTranslatorService";
// Refused is for an answer that holds an "error" object, badData for one that can't be read.
constexpr const char* refused = "250101";
constexpr const char* noNetwork = "250102";
constexpr const char* badData = "250103";

/// Empty when it can't be written.
std::string ToText(const Json& texts, int indent) {
    // A string that isn't valid UTF-8 makes dump throw; the exception is logged here and doesn't
    // reach the game.
    try {
        return texts.dump(indent);
    } catch (const std::exception& error) {
        UniformLogger::Exception(translatorTag, "", error);
        return {};
    }
}

// Wraps the one text in an array, since a normal answer is read as an array too. The indent puts
// line breaks into the string, and the signature covers them, so it must be sent exactly as
// written here.
std::string FormateJUXTranslationSourceToString(const JUXTranslationSource& source) {
    constexpr int indent = 2;
    return ToText(Json::array({source.GetText()}), indent);
}

std::string FormateJUXTranslationNamedSourceListToString(
    const std::vector<JUXTranslationNamedSource>& sources) {
    constexpr int compact = -1;
    Json texts = Json::array();
    // Each source becomes an object of its own: a with "x" and b with "y" give
    // [{"a":"x"},{"b":"y"}]. The order is kept, and equal names stay apart.
    for (const JUXTranslationNamedSource& source : sources)
        texts.push_back({{source.GetName(), source.GetText()}});
    return ToText(texts, compact);
}

int GetTimeout() {
    constexpr int timeout = 5000;
    UniformLogger::Info(translatorTag, std::to_string(timeout));
    return timeout;
}

// A missing "t" throws, and so does a missing "l" when detection was asked for. Without detection
// "l" isn't looked at.
JUXTranslationSet::Entry ReadEntry(const Json& entry, bool detect) {
    return {JsonText(entry.at("t")), detect ? JsonText(entry.at("l")) : ""};
}

// Keeps the order of the answer, because GetByIndex pairs each entry with the source at the same
// place. The set is changed only after the last entry has been read, so a bad one leaves its list
// as it was.
void AnalysisTranslateTextsResult(const Json& data, bool detect, JUXTranslationSet& set) {
    std::vector<JUXTranslationSet::Entry> list;
    for (const Json& entry : data.get_ref<const Json::array_t&>())
        list.push_back(ReadEntry(entry, detect));
    set.SetList(std::move(list));
}

// A name that the service left out has no entry in the map; that isn't an error here.
void AnalysisTranslateNamedTextsResult(const Json& data, bool detect, JUXTranslationSet& set) {
    std::map<std::string, JUXTranslationSet::Entry> map;
    for (const auto& [name, entry] : data.get_ref<const Json::object_t&>()) {
        UniformLogger::Info(translatorTag, "key:" + name);
        map[name] = ReadEntry(entry, detect);
    }
    set.SetMap(std::move(map));
}

/// Puts what came into the set; or says what went wrong.
JUXError AnalysisTranslateResult(const std::string& text, JUXTranslationSet& set) {
    try {
        const Json answer = ParseJson(text);
        // Looked for first, since a refusal needn't have "data". The service's own code goes along
        // in the error; if it is missing, at throws and the result is badData instead.
        if (answer.contains("error"))
            return JUXError::Instantiated(refused, "10",
                                          static_cast<int>(JsonInt(answer["error"].at("code"))));
        const auto analyse = set.type == JUXTranslationType::Normal ? &AnalysisTranslateTextsResult
                                                                    : &AnalysisTranslateNamedTextsResult;
        // The same test on the source language set "detect" in the request. The two must agree, or
        // ReadEntry would demand a language that the service wasn't asked for.
        analyse(answer.at("data"), set.sourceLanguage.empty(), set);
        return JUXError::NoneError();
    } catch (const std::exception& error) {
        constexpr int unreadable = 302;
        UniformLogger::Exception(translatorTag, "", error);
        return JUXError::Instantiated(badData, "20", unreadable);
    }
}

}  // namespace

// The list comes from the service and may differ in length from the sources, so both bound the
// index: with three sources and two entries, index 2 gives none.
std::optional<JUXTranslation> JUXTranslationSet::GetByIndex(int index) {
    const auto place = static_cast<std::size_t>(index);
    if (index < 0 || place >= list.size() || place >= translationSources.size()) return std::nullopt;
    // Empty when the request named the language, which then stays. A detected one is written into
    // the set itself, so this method can't be const.
    if (!list[place].l.empty()) sourceLanguage = list[place].l;
    JUXTranslation translation{.text = list[place].t, .language = language};
    translation.SetSourceInfo(sourceLanguage, translationSources[place]);
    return translation;
}

// Mixed once, here: a later change of the configured key doesn't reach the signatures.
JUXTranslator::JUXTranslator() : translatorSecretKey(SecretKeyHelper::Mix(configuration.SecretKey)) {}

void JUXTranslator::TranslateText(const JUXTranslationSource& source, JUXTranslateSuccessDelegate success,
                                  JUXTranslateFailDelegate fail) const {
    Translate(FormateJUXTranslationSourceToString(source),
              {.type = JUXTranslationType::Normal, .translationSources = {source}}, success, fail);
}

void JUXTranslator::TranslateNamedTexts(const std::vector<JUXTranslationNamedSource>& sources,
                                        JUXTranslateSuccessDelegate success,
                                        JUXTranslateFailDelegate fail) const {
    // Copying into the base type drops the names, so on failure the game gets back the texts
    // alone, in their order.
    Translate(FormateJUXTranslationNamedSourceListToString(sources),
              {.type = JUXTranslationType::Name, .translationSources = {sources.begin(), sources.end()}},
              success, fail);
}

Parameters JUXTranslator::GeneratePostParameters(const std::string& texts) const {
    // Whole seconds: 1700000000123 becomes 1700000000. The signature is made over the texts
    // followed directly by this string, so the form must carry the same one.
    const std::string timestamp = std::to_string(DateTimeHelper::GetNowTimeStamp() / 1000);
    return {{"gameId", configuration.GameId},
            {"source", sourceLanguage},
            {"target", targetLanguage},
            {"detect", sourceLanguage.empty() ? "1" : "0"},
            {"texts", texts},
            {"timestamp", timestamp},
            {"signature", SignatureUtils::HamcMd5(texts + timestamp, translatorSecretKey)}};
}

void JUXTranslator::Translate(const std::string& texts, JUXTranslationSet asked,
                              JUXTranslateSuccessDelegate success, JUXTranslateFailDelegate fail) const {
    constexpr int readTimeOut = 15000;
    // Taken now, so setting another language while the request is under way doesn't change what
    // its answer is read as.
    asked.sourceLanguage = sourceLanguage;
    asked.language = targetLanguage;
    const auto answered = [=](const JUXError& error, int, const std::string& text) {
        // What the lambda captured is const, so the answer is put into a copy.
        JUXTranslationSet set = asked;
        constexpr TransportCodes codes{noNetwork, badData, refused};
        // The text is parsed only when the transport reports no error. Either way one of the two
        // delegates is called.
        const JUXError failure =
            error.IsOccurred() ? FailureOf(error, codes) : AnalysisTranslateResult(text, set);
        if (failure.IsNone())
            success(set);
        else
            fail(failure, asked.translationSources);
    };
    ServiceFactory::CreateService(configuration.GameId, UDIDManager::SharedInstance().GetUDID())
        .PostRequest(TranslationServiceURLMatcher().URL() + "/api/translate.php",
                     GeneratePostParameters(texts), GetTimeout(), readTimeOut, DefaultRequestHeaders(),
                     {this, answered});
}

}  // namespace JUX
