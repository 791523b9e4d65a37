#pragma once

#include <span>
#include <vector>

#include "engine/core/Binder.h"

class AutoRawImage;
class Text;

/// Tells what something would bring, what that takes, how much of it the player has, and how long it lasts:
///
///     { "name": "tip", "template": "widgets/ProduceTip" }
///
/// Items by their full keys, times in seconds. Without a row of a thing it hides, and the log says so.
class ProduceTip : public Component {
public:
    /// A good, what it is made of and how much of each. Keys of 0 are empty places.
    void ShowProduceTip(std::int32_t result, std::span<const std::int32_t> materials,
                        std::span<const std::int32_t> needs, std::int32_t seconds);
    void ShowPlanteTip(std::int32_t nameID, std::int32_t result, std::int32_t seed, std::int32_t seconds);
    void ShowAnimalProduceTip(std::int32_t result, std::int32_t source, std::int32_t seconds);
    /// By how much watering shortens the wait.
    void ShowWateringTip(std::int32_t nameID, std::int32_t item, std::int32_t seconds);
    void CloseTip() { object->SetActive(false); }

    /// Within its window, or in the world.
    void setAnchoredPos(float x, float y);
    void setPos(float x, float y, float z);

    void Bind(Binder& bind) override;

private:
    struct Need {
        std::int32_t item, count;
    };
    bool ShowNeeds(std::span<const Need> needs);
    void ShowResult(std::int32_t nameID, std::int32_t item);
    /// False, and hidden, without a row.
    bool Has(std::int32_t item, const char* message);

    Ref<Text> itemName, inBoxText, NeedTime;
    // The place of each material, and what lies behind so many of them
    std::vector<Ref<Object>> layoutList;
    std::vector<Ref<AutoRawImage>> IconList;
    std::vector<Ref<Text>> itemCountList;
};
