/*
 * Draws rows of a drop group by weight and answers simpler questions of chance. One generator
 * serves them all, so the "luck" command, which seeds it, makes the same calls in the same order
 * repeat their results.
 */
#include "ivra/player/things/Drops.h"

#include <algorithm>
#include <random>

#include "ivra/debug/Commands.h"
#include "ivra/tables/Tables.h"

namespace drops {
namespace {

std::mt19937 luck{std::random_device{}()};

const Command choose("luck", [](const Words& words) { luck.seed(NumberAt(words, 1)); });

}  // namespace

std::vector<const DropList*> Of(std::int32_t group) {
    std::vector<const DropList*> drops;
    for (const DropList& drop : tables::Rows<DropList>())
        if (group != 0 && drop.DropGroupId == group) drops.push_back(&drop);
    return drops;
}

const DropList* Draw(std::int32_t group) {
    const auto drops = Of(group);
    if (drops.empty()) return nullptr;
    std::vector<double> weights;
    for (const DropList* drop : drops)
        weights.push_back(drop->DropWeight);
    return drops[Pick(std::move(weights))];
}

std::size_t Pick(std::vector<double> weights) {
    // The distribution needs a sum above 0, so weights of 0 or less become tiny instead.
    for (double& weight : weights)
        weight = std::max(weight, 1e-9);  // all without one: each as likely
    return std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(luck);
}

std::int32_t Below(std::int32_t count) {
    return std::uniform_int_distribution(0, std::max(count - 1, 0))(luck);
}

bool Happens(std::int32_t percent) {
    // 30 is met by 0 to 29; 0 never happens, 100 always does.
    return std::uniform_int_distribution(0, 99)(luck) < percent;
}

}  // namespace drops
