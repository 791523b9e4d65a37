#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "data/rows/MapRows.h"
#include "protocol/records/BigMapRecords.h"
#include "protocol/records/MeishiRecords.h"
#include "world/entities/BlockEntity.h"

class AutoSpriteRenderer;
class Collider;
class SpriteRenderer;
class Text;

/// What stands on a cell of the big map: a village, a trade point, a dungeon. Villages and travelling markets
/// come and go with the view (`BigMapUnits`), strongholds with their area; caravans derive from it.
///
/// Its model shows labels and an icon on the parts "text", "text_Level", "text_GuildName", "text_Trade",
/// "TradeBg", "GuildLogoFg", "GuildLogoBg" and "weather", as far as it has them.
class BigMapEntity : public BlockEntity {
public:
    ~BigMapEntity() override;

    /// The player's own village; none outside the map.
    static BigMapEntity* mainPlayer() { return _mainPlayer; }
    static void SetMainPlayer(BigMapEntity* unit) { _mainPlayer = unit; }
    /// Whose model that is part of; null for none.
    static BigMapEntity* OfCollider(const Collider* collider);

    std::uint32_t MapId = 0;  // its region
    Protocol::Data::sDynUnitData SelfUnit;
    /// It is in view. One that isn't lies out of sight until another unit takes it.
    bool isUsed = true;
    /// The owner of a village; an empty card until it is known.
    Protocol::Outer::Meishi::MeishiGeneric meishi;
    bool IsOwnerKnown() const;
    /// A full key for what the map itself has, else 0.
    std::int32_t PKeyMapAreaStronghold = 0;
    const std::optional<MapAreaStronghold>& strongholdData();
    /// Picture of the window that floats over it; empty without one.
    std::string iconPath;
    /// A trade point whose news the player has, if it needs any.
    bool isLoadModel() const { return m_isLoadModel; }

    /// Shows what `MapId` and `SelfUnit` say.
    void LoadFromSelfUnit();
    /// Orders for which the owner needs help, or the weather there.
    void UpdateInfoIcon();
    void UpdateInfoText();
    /// Told when the labels may say something else.
    static inline Signal<BigMapEntity&> infoChanged;

    /// What a tap does: it opens the window that is registered for the unit's type (`RegUnitWindow`).
    virtual void ShowUI();
    void ShowDebugInfo() const;

protected:
    void Attached() override;

private:
    static inline Ref<BigMapEntity> _mainPlayer;
    static inline std::unordered_map<const Collider*, BigMapEntity*> colliderToEntity;

    std::vector<const Collider*> colliders;
    Ref<SpriteRenderer> infoIcon, tradeBg;
    Ref<Text> infoText, infoLevel, infoGuild, textTrade;
    Ref<AutoSpriteRenderer> guildLogoFg, guildLogoBg;
    std::optional<MapAreaStronghold> _strongholdData;
    bool m_isLoadModel = false;
};

/// Which window a tap on a unit opens:
///
///     static const RegUnitWindow window(eBigMapUnitType::Dungeon, +[](BigMapEntity& unit) { ... });
struct RegUnitWindow {
    RegUnitWindow(eBigMapUnitType type, void (*open)(BigMapEntity& unit));
};
