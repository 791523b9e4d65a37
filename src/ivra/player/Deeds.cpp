#include "ivra/player/Deeds.h"

#include <vector>

static std::vector<deeds::Counter::Count>& Counters() {
    static std::vector<deeds::Counter::Count> counters;
    return counters;
}

deeds::Counter::Counter(Count count) {
    Counters().push_back(count);
}

void deeds::Did(Protocol::eQuestCondition what, std::int32_t key, std::int64_t amount) {
    for (const Counter::Count count : Counters())
        count(what, key, amount);
}
