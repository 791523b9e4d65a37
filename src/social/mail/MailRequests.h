#pragma once

#include <cstdint>
#include <span>

/// Each is about 50 letters at most: see `PlayerMail::MultiMailBatchProcess`.
namespace ZORProtocol {

/// All letters. At game entry they come by themselves.
void Q_MailHead();
/// Their words and presents.
void Request_Q_GetMailBody(std::span<const std::uint64_t> mailUIDList);
void Request_Q_DeleteMail(std::span<const std::uint64_t> mailUIDList);
/// Has no answer.
void Request_Q_ReadMail(std::span<const std::uint64_t> mailUIDList);
void Request_Q_ReceiveMailAttach(std::span<const std::uint64_t> mailUIDList);

}  // namespace ZORProtocol
