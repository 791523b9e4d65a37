#pragma once

#include <cstdint>
#include <span>

namespace ZORProtocol {

/// All letters. At game entry they come by themselves.
void Q_MailHead();

// About 50 letters at most: see `PlayerMail::MultiMailBatchProcess`. False when no answer of its own follows.

/// Their words and presents.
bool Request_Q_GetMailBody(std::span<const std::uint64_t> mailUIDList);
bool Request_Q_DeleteMail(std::span<const std::uint64_t> mailUIDList);
bool Request_Q_ReadMail(std::span<const std::uint64_t> mailUIDList);
bool Request_Q_ReceiveMailAttach(std::span<const std::uint64_t> mailUIDList);

}  // namespace ZORProtocol
