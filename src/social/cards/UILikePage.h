#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <vector>

#include "protocol/records/social/MeishiRecords.h"
#include "ui/UIBase.h"

class AutoRawImage;
class Button;
class Text;
class Toggle;
struct OnGetMeishi;

/// A player whom the player likes, or who likes them, with a like to give.
class UILikePageItem : public Component {
public:
    void UpdateMeishi(const Protocol::Outer::Meishi::MeishiGeneric& meishi);
    /// The button, or the mark of somebody who has got one today.
    void ShowLike();
    std::uint32_t PlayerID() const { return playerID; }

    void Bind(Binder& bind) override;

private:
    void ClickLike();

    Ref<AutoRawImage> playerIcon;
    Ref<Text> nameText, levelText;
    Ref<Button> likeBtn;
    Ref<Object> likeObj;
    std::uint32_t playerID = 0, _level = 0;
};

/// Likes: whom the player gave some, and who gave the player some.
class UILikePage : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    enum Page { Given, Received };

    void EventGetMeishi(const OnGetMeishi& data);
    void EventGetLikePush();
    void ShowCounts();
    void AskForCards();
    void Refresh(int p);
    const std::array<std::uint32_t, 10>& PlayersOnPage() const;
    bool IsOnPage(std::uint32_t player) const;

    Ref<Text> tittleText, likeCount, likeToday, likeTotal;
    std::vector<Ref<Toggle>> tabToggle;
    Ref<UILikePageItem> itemTemplate;
    Ref<Object> noLikes;
    std::vector<Ref<UILikePageItem>> items;  // one for each card that came; they stay
    std::set<std::uint32_t> _asked;          // whose cards, since the window was opened
    int page = Given;
};
