#pragma once

#include <vector>

#include "engine/core/Component.h"

class AutoRawImage;
class RankData;
class Text;

/// A row of a ranking, with a medal for the first three.
class RankItem : public Component {
public:
    /// The place counts from 0.
    virtual void UpdateRankData(int rankIndex, const RankData& row);

    void Bind(Binder& bind) override;

protected:
    /// The own row is marked, and its name is light on the mark.
    void ShowName(Text& name, const std::string& value, bool isOwn);

private:
    std::vector<Ref<Object>> TopRankImgs;  // for the ranks 1, 2 and 3
    Ref<Text> RankText, Score;
    Ref<Object> SelfImgObj;
};

/// A player's: `"template": "widgets/RankPlayerItem"`.
class RankPlayerItem : public RankItem {
public:
    void UpdateRankData(int rankIndex, const RankData& row) override;
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> Profile;
    Ref<Text> Level, PlayerName;
    Ref<Text> GuildName;  // a file may leave it out
};

/// A guild's: `"template": "widgets/RankGuildItem"`.
class RankGuildItem : public RankItem {
public:
    void UpdateRankData(int rankIndex, const RankData& row) override;
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> EmblemFront, EmblemBack;
    Ref<Text> GuildName;
};
