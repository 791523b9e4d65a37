#pragma once

#include <cstdint>
#include <string>

#include "sdk/core/framework/JUXError.h"

// Errands to the maker's services, for features that lie below the account. To translate a text, ask
// `JUXTranslator` itself.

/// The player has answered that they want to report another for what was written. They learn how it went.
struct RequestReport {
    std::string JUXID;  // of the other player
    std::string PlayerName;
    std::string Content;
};

enum class TicketType { TICKET, PAYMENT_TICKET };

/// Opens the help desk in the browser.
struct RequestTicket {
    TicketType Type = TicketType::TICKET;
};

/// Tells the player what a service's error was.
struct RequestErrorHint {
    JUX::JUXError Error;
    std::int32_t Text = 1811164;  // {0} is the error's code
};
