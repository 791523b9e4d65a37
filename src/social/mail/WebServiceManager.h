#pragma once

#include <queue>
#include <string>

#include "engine/core/Component.h"

struct WebAnswer;

/// What an answer of the maker's web service is for.
enum class UseWebType { MailText };

struct WebQueueData {
    UseWebType WebType{};
    std::string HttpURL;
};

/// Asks the maker's web service: one request begins each frame.
class WebServiceManager : public Component {
public:
    /// Made when it is first needed.
    static WebServiceManager& Instance();

    void AddWebServiceQueue(UseWebType useType, std::string httpURL);
    /// Forgets what hasn't been asked yet. So does each launch of the game.
    void Reset() { _sendQueues = {}; }

protected:
    void Update() override;

private:
    static void TakeAnswer(UseWebType type, const WebAnswer& answer);

    static inline Ref<WebServiceManager> _instance;
    std::queue<WebQueueData> _sendQueues;
};
