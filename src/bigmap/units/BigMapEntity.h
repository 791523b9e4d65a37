#pragma once

#include <optional>
#include <string>

#include "data/rows/MapRows.h"
#include "protocol/records/bigmap/BigMapRecords.h"
#include "protocol/records/social/MeishiRecords.h"
#include "world/entities/BlockEntity.h"

class AutoSpriteRenderer;
class Graphic;
class Text;

/// What stands on a cell of the big map: a village, a trade point, a dungeon. Villages and travelling markets
/// come and go with the view (`BigMapUnits`), strongholds with their area; caravans derive from it.
///
/// Its model shows what is known of the unit on parts with these names, as far as it has them: the texts
/// "text" (name or entry level), "text_Level", "text_GuildName", "text_Place" (what a trade point or dungeon
/// is called) and "text_Trade" (the player's caravans there, on the image "TradeBg"), and the empty nodes
/// "weather", "GuildLogoFg" and "GuildLogoBg", which get sprites.
class BigMapEntity : public BlockEntity {
public:
    /// The player's own village; none outside the map.
    static BigMapEntity* mainPlayer() { return _mainPlayer; }
    static void SetMainPlayer(BigMapEntity* unit) { _mainPlayer = unit; }
    /// Whose model a ray has hit; null for no unit's.
    static BigMapEntity* OfCollider(const Object* hit) {
        return hit ? hit->GetAbove<BigMapEntity>() : nullptr;
    }

    std::uint32_t MapId = 0;  // its region
    Protocol::Data::sDynUnitData SelfUnit;
    /// It is in view. One that isn't is hidden until another unit takes it.
    bool isUsed = true;
    /// The owner of a village; an empty card until it is known.
    Protocol::Outer::Meishi::MeishiGeneric meishi;
    bool IsOwnerKnown() const { return meishi.PlayerId == OwnerId(); }
    std::uint32_t OwnerId() const { return static_cast<std::uint32_t>(SelfUnit.Param_2); }
    /// A full key for what the map itself has, else 0.
    std::int32_t PKeyMapAreaStronghold = 0;
    std::optional<MapAreaStronghold> strongholdData() const;
    /// The owner's picture; empty while the owner isn't known, and for other units.
    std::string iconPath;

    /// Shows what `MapId` and `SelfUnit` say.
    void LoadFromSelfUnit();
    /// Orders with which the owner needs help, or the weather there.
    void UpdateInfoIcon();
    void UpdateInfoText();
    /// Villages of the player's guild have a sign of their own.
    void ShowWhoseItIs();
    /// Told when the labels may say something else.
    static inline Signal<BigMapEntity&> infoChanged;
    /// Of a trade point: whether it is seen, or the player would have to buy the news of it first.
    bool IsTradeKnown() const { return m_isLoadModel; }
    /// Its model is there as long as `isUsed` and `show` say so.
    void ShowModel();
    void SetShow(bool show) override;

    /// What a tap does: it opens the window that is registered for the unit's type (`RegUnitWindow`).
    virtual void ShowUI();
    void ShowDebugInfo() const;

protected:
    void Attached() override;

private:
    std::string ModelOfTrade();
    std::string ModelOfVillage() const;
    void ShowFurther();
    void FindParts();
    void ShowOwner();
    void ShowTrade();
    void ShowDungeon();
    bool IsTrade() const;

    static inline Ref<BigMapEntity> _mainPlayer;

    std::string _infoIcon;  // the address that it shows
    Ref<Text> infoText, infoLevel, infoGuild, infoPlace, textTrade;
    Ref<Graphic> tradeBg;
    Ref<AutoSpriteRenderer> infoIcon, guildLogoFg, guildLogoBg;
    bool m_isLoadModel = false;
};

/// Which window a tap on a unit opens:
///
///     static const RegUnitWindow window(eBigMapUnitType::Dungeon, +[](BigMapEntity& unit) { ... });
struct RegUnitWindow {
    using Open = void (*)(BigMapEntity& unit);
    RegUnitWindow(eBigMapUnitType type, Open open);
};
