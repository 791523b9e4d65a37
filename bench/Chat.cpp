#include <benchmark/benchmark.h>

#include "LoadTables.h"
#include "engine/ui/controls/ScrollView.h"
#include "player/PlayerData.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/items/UIChatItem.h"
#include "social/chat/window/UIChat.h"
#include "social/chat/window/UIChatScrollView.h"
#include "ui/UIManager.h"

namespace {

void Say(std::uint32_t line) {
    const ChatItemData::ChatInfo info{
        .nPlayerId = 1 + line % 9,
        .strRoleName = "Whistling Mushroom",
        .strContent = line % 7 == 0 ? "[Type]2[Msg]104" : std::string(20 + line * 13 % 100, 'a' + line % 26),
        .nIndex = line};
    PlayerData::Of<PlayerChat>().AddChatMsg(0, ChatItemData(info), true);
}

/// A whole frame in which the chat of 1,000 lines scrolls on by a third of one. It makes no row.
void ScrollingThroughTheChat(benchmark::State& state) {
    LoadTables();
    UIManager::OpenUI<UIChat>();
    for (int i = 0; i < 20; ++i)
        Frame::Run(0.1, false);
    for (std::uint32_t line = 1; line <= 1000; ++line) {
        Say(line);
        Frame::Run(0.02, false);
    }
    auto* list = UIChat::instance()->object->GetBelow<UIChatScrollView>()->object->Get<ScrollView>();
    const auto rows = [] { return UIChat::instance()->object->GetAllBelow<UIChatItem>(true).size(); };
    auto scroll = [&, way = 30.0f]() mutable {
        const float place = list->Place().y;
        if (place < 0.01f) way = -30;
        if (place > 0.99f) way = 30;
        list->MoveContent({0, way});
        Frame::Run(0.02, false);
    };
    for (int i = 0; i < 7000; ++i)
        scroll();  // all the way, so that there are as many rows of each kind as it takes
    const std::size_t made = rows();
    for (auto _ : state)
        scroll();
    if (rows() != made) state.SkipWithError("it made rows");
    UIManager::CloseUI<UIChat>();
}
BENCHMARK(ScrollingThroughTheChat)->Unit(benchmark::kMicrosecond);

}  // namespace
