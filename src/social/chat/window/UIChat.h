#pragma once

#include <deque>
#include <string>
#include <vector>

#include "protocol/enums/SocialEnums.h"
#include "social/chat/PlayerChat.h"
#include "ui/UIBase.h"

class Toggle;
class UIChatInputBox;
class UIChatItem;
class UIChatPageBox;
class UIChatScrollView;
class UIChatSelectChannelBox;
struct OnAddChatMsg;
struct OnClearChatChannelMsg;
struct OnHelpDataUpdate;

/// The chat itself: the lines of one channel after the other, and a field to write. It shows what
/// `PlayerChat` holds, the newest line on top; whoever pulls beyond the oldest one gets more of the past.
class UIChat : public UIBase {
public:
    using Line = PlayerChat::Line;

    /// None while it isn't loaded.
    static UIChat* instance() { return _instance; }
    /// The channel that it shows, or will show when it opens next.
    static inline ChannelType CurChannel = ChannelType::World;

    /// Opens it with the question who is to read of a place of the map.
    static void ShareCoordinate(const std::string& pointName, std::uint32_t pointNumber, std::int32_t x,
                                std::int32_t y);
    /// `place`: the parts of a coordinate that is to be shared.
    void Open(std::vector<std::string> place = {});

    void SetChannel(ChannelType type);

    // Lines, by their `dataID`

    /// None that the window doesn't hold.
    Line GetChatItemData(int msgID) const;
    /// It has changed, but not its height.
    void UpdateItem(int dataID);
    /// Scrolls there; false when it has no place in the list.
    bool LocateMsg(int msgID);
    void TranslateItem(int dataID);
    /// The oldest first.
    const std::deque<Line>& Lines() const { return CurChannelItemDataList; }

    void ShowSelectChannelBox(bool show);
    /// The player has chosen who is to read of the place.
    void SelectChannelAndSendMsg(ChannelType type, const std::vector<std::string>& values);

    // Its parts
    Ref<UIChatPageBox> ChatPage;
    std::vector<Ref<UIChatItem>> ChatItems;  // a sample for each `ChatItemType`

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Del() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    void ShowChannel();
    void AskForMembers();
    void SelectTab(int channel);
    void BtnClick_Close();

    void Clear();
    void Fill();
    void AddMsg(bool isNew, const Line& data);
    void Delegate_ChatScrollViewDragToTop();

    void EventAddChatMsg(const OnAddChatMsg& said);
    void EventOnChatMsgClear(const OnClearChatChannelMsg& cleared);
    void EventLvUpdate();
    void EventOnJoinGuild();
    void EventOnSuccessCreateGuild() { EventOnJoinGuild(); }
    void EventSetForbiddenWords() { SetChannel(CurChannel); }
    void EventCheckEnterAfterProcess() { Close(); }
    void EventHelpDataUpdate(const OnHelpDataUpdate& update);
    void EventStorageItemModified();

    static inline Ref<UIChat> _instance;

    std::vector<Ref<Toggle>> TabToggles;   // by channel
    std::vector<Ref<Object>> GoRedPoints;  // the same
    Ref<UIChatScrollView> ChatScroll;
    Ref<UIChatInputBox> ChatInput;
    Ref<UIChatSelectChannelBox> ChatSelectChannelBox;
    Ref<Object> GoFullMask;

    std::deque<Line> CurChannelItemDataList;
    std::uint64_t _knownGuild = 0;  // whose members were asked for
};
