#pragma once

#include <vector>

#include "bigmap/caravans/TradeMovePathEntity.h"

struct OnCaravanUpdated;
struct OnGetCaravanSucceed;
struct OnViewCaravanUpdated;
struct RequestFocusCaravan;
struct RequestUnFocusCaravan;

/// The caravans on the big map: the player's own, and those of others in view. The camera follows one of them
/// on request. It sits on the object "TradeMovePath" of the map.
class TradeMovePathManager : public Component {
public:
    using sCaravanMoveData = Protocol::Data::sCaravanMoveData;

    static constexpr int SELF_TRADE_PATH_NUM = 4, OTHER_TRADE_PATH_NUM = 10;

    /// When the map's scenes are there. Once is enough.
    void Init();

    /// It is under way.
    static bool IsOnTrade(Protocol::eBigMapCaravanState state);
    /// One of the player's own; null for none.
    TradeMovePathEntity* GetCavaranEntity(std::int32_t index) const;
    /// One of the others in view; an empty record for none.
    sCaravanMoveData GetViewCaravanData(std::int32_t index) const;

protected:
    /// The camera moves on: what is in view changes.
    void Update() override;

private:
    using Entities = std::vector<Ref<TradeMovePathEntity>>;

    void AddEntity(Entities& entities, const std::string& name);
    void DisplayCaravan(const Protocol::Data::sCaravanFullData& caravan);

    void HandleGetCaravanSucceed(const OnGetCaravanSucceed&);
    void HandleCaravanUpdated(const OnCaravanUpdated& e);
    void HandleFocusCaravan(const RequestFocusCaravan& e);
    void HandleUnFocusCaravan(const RequestUnFocusCaravan&);
    void HandleViewCaravanUpdated(const OnViewCaravanUpdated& e);

    Entities m_selfCaravanEntitys, m_otherCaravanEntitys;
    std::vector<sCaravanMoveData> m_mapViewCaravanMoveDatas;  // of others, as the last view had them

    // Which one the camera follows. Another player's may have another place in the next view.
    bool m_isFocus = false;
    std::uint32_t m_focusOtherCaravanOwner = 0;  // 0 for one of the player's own
    std::int32_t m_focusCaravanIndex = -1;       // the number that its owner knows it by; -1 for own ones
};
