#pragma once

#include <optional>

#include "player/guild/GuildHelp.h"
#include "social/chat/items/UIChatItem.h"

class Button;
class Slider;
struct OnDonateGuildHelp;

// Lines that ask for something: come here, or help me.

/// The player's own.
class UIChatItemMeHelp : public UIChatItem {
public:
    void Bind(Binder& bind) override;

protected:
    void ShowLine() override;
    void Refresh() override;

    void SetCoordinate();
    /// Help with an order.
    virtual void Set_();
    /// A request to the guild. Gives how many of the thing the player has.
    virtual std::int32_t SetCrops();

    std::optional<GuildHelpItemData> helpData;  // as it was last, also when it is over
    Ref<Picture> ImgItem;

private:
    Ref<Object> GoCrop, Go_, GoCoordinate;  // what the line is about: one of them is shown
    Ref<Object> RTransSelectFrame;
    Ref<Slider> Slider1, Slider2;
    Ref<Text> TxtHave, TxtProgress1, TxtProgress2, TxtPointName, TxtPointLocation;
};

/// Others', with a button to help.
class UIChatItemOtherHelp : public UIChatItemMeHelp {
public:
    void OnCreate() override { Listen(); }
    void OnGet() override { Listen(); }
    void OnRecycle() override;
    void Bind(Binder& bind) override;

private:
    void Set_() override;
    std::int32_t SetCrops() override;

    void BtnClick_Help1();
    void BtnClick_Help2();

    void Listen();
    void Event_OnDonateGuildHelp(const OnDonateGuildHelp& eventData);

    Ref<Button> BtnHelp1, BtnHelp2;
    std::optional<Tracked> _inList;  // it hears of gifts as long as it is lent to the list
};
