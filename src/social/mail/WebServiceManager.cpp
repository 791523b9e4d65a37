/*
 * Sends queued web requests, one per frame in the order they were added, and hands the answers on
 * by their type. Update doesn't wait for an answer before it begins the next request, so answers
 * may come in another order. A failed request is logged and not tried again.
 */
#include "social/mail/WebServiceManager.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/web/Web.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerData.h"
#include "social/mail/GmMailTexts.h"

COMPONENT(WebServiceManager);

static const RegEvent listeners[] = {+[](const OnLaunch&) { WebServiceManager::Instance().Reset(); }};

WebServiceManager& WebServiceManager::Instance() {
    if (!_instance) {
        Object* holder = Object::Create("_webServiceManager");
        holder->KeepOverScenes();
        _instance = holder->Add<WebServiceManager>();
    }
    return *_instance;
}

void WebServiceManager::AddWebServiceQueue(UseWebType useType, std::string httpURL) {
    _sendQueues.push({useType, std::move(httpURL)});
}

void WebServiceManager::Update() {
    if (_sendQueues.empty()) return;
    // Taken over before pop, which destroys the element at the front.
    const auto [type, address] = std::move(_sendQueues.front());
    _sendQueues.pop();
    Web::Get({.address = address},
             {this, [type = type](const WebAnswer& answer) { TakeAnswer(type, answer); }});
}

void WebServiceManager::TakeAnswer(UseWebType type, const WebAnswer& answer) {
    if (answer.Failed()) return Log::Error("check web error : {}", answer.error);
    if (type == UseWebType::MailText) PlayerData::Of<GmMailTexts>().ParseJsonAndKeepMailDict(answer.body);
}
