#include "ivra/core/Twin.h"

namespace {

struct FriendNativeManager : Twin {};
TWIN(FriendNativeManager) {}

struct MailNativeManager : Twin {};
TWIN(MailNativeManager) {}

struct RankNativeManager : Twin {};
TWIN(RankNativeManager) {}

}  // namespace
