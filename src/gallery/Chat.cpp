/*
 * Adds one entry that puts two lines into the player's chat and then opens the window for them.
 * The lines are stored first, so the window has something to show from the start.
 */
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/UIChatEnter.h"
#include "ui/UIManager.h"

namespace {

void Say(const char* name, const char* text, std::uint32_t vipLevel = 0) {
    // Counts on through all calls: the first click uses 1 and 2, the next one 3 and 4.
    static std::uint32_t index = 0;
    const ChatItemData::ChatInfo info{
        .strRoleName = name, .nVIPLevel = vipLevel, .strContent = text, .nIndex = ++index};
    PlayerData::Of<PlayerChat>().AddChatMsg(0, ChatItemData(info), true);
}

// Add returns nothing, so the comma supplies the true that the constant is initialised with.
[[maybe_unused]] const bool added = (Gallery::Add("Village", "Newest lines of the chat",
                                                  [] {
                                                      Say("Mira", "Good morning, everyone!");
                                                      Say("Old Tom", "My wheat is ready at last.", 8);
                                                      UIManager::OpenUI<UIChatEnter>();
                                                  }),
                                     true);

}  // namespace
