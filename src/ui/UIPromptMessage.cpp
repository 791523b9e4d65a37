/*
 * Writes messages to the log; an id is first turned into text by `StringReader`.
 */
#include "ui/UIPromptMessage.h"

#include "data/StringReader.h"
#include "engine/core/Log.h"

void UIPromptMessage::CenterMsg(std::int32_t pkey) {
    CenterMsg(StringReader::GetString(pkey));
}

void UIPromptMessage::CenterMsg(const std::string& msg) {
    Log::Info("Message : {}", msg);
}
