// Building and the set of land blocks have no rules yet.

#include "ivra/core/Twin.h"

namespace {

struct Building : Twin {
    void IsAnimalHouse(std::uint64_t&, std::int32_t& isOne) { isOne = 0; }
};
TWIN(Building) {
    twins.Function("IsAnimalHouse", &Building::IsAnimalHouse);
}

struct DBSetManager : Twin {};
TWIN(DBSetManager) {}

struct UIDomainblockSetC : Twin {};
TWIN(UIDomainblockSetC) {}

struct UIConsume2C : Twin {};
TWIN(UIConsume2C) {}

}  // namespace
