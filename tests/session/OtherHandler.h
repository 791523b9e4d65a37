#pragma once

#include <utility>

#include "session/MessageTable.h"

/// What a test does with a message. After it the client's own handler is there again.
class OtherHandler {
public:
    template <class Number, class... Parts>
    OtherHandler(Number message, void (*handler)(Parts...))
        : _message(static_cast<std::int32_t>(message)),
          _before(MessageTable::Set(_message, MessageTable::Reads(handler))) {}
    OtherHandler(const OtherHandler&) = delete;
    ~OtherHandler() { MessageTable::Set(_message, std::move(_before)); }

private:
    std::int32_t _message;
    MessageTable::RespNotifyCallback _before;
};
