// Messages between the client and the real game library.

#include "data/LoadedTables.h"
#include "data/StringReader.h"
#include "debug/UICheatCode.h"
#include "native/GameLibrary.h"
#include "protocol/PacketIds.h"
#include "session/OtherHandler.h"
#include "session/RefusalText.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

namespace {

using Protocol::eErrorId;
using testing::Contains;
using testing::ElementsAre;

using Network = GameLibrary;

TEST_F(Network, MessagesOfTheLibraryReachTheirHandler) {
    SysPluginNet::Sys_RegisterMessageHandlerCallback();
    SysPluginNet::Sys_RegistConnectCloseNotify();
    Ivra::Call.GameNet_CloseConnect();
    // The result of Send tells whether there was a connection to send on; the same message passes
    // after the login below.
    EXPECT_FALSE(ZORProtocol::Send(7, 1, 2)) << "there is no connection";

    Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, 1, 1, "token", 0);
    EXPECT_TRUE(ZORProtocol::Send(7));
    // Static, so that the handler can use it without a capture and remain a plain function
    // pointer. It is emptied because it would keep its content if the test ran again.
    static std::vector<std::uint32_t> heard;
    heard.clear();
    // Stands in for the client's own handler until the end of the test.
    const OtherHandler kick(
        Protocol::Outer::Maintain::ePacketId::N_KickPlayer,
        +[](std::uint32_t reason) { heard.push_back(reason); });
    Object* object = Object::Create("console");
    object->Add<UICheatCode>()->Do("kick 2");
    UpdateLibrary();
    UpdateLibrary();
    EXPECT_THAT(heard, ElementsAre(2));
    object->Destroy();
    RunFrame();
    Ivra::Call.GameNet_CloseConnect();
}

using NetworkResults = LoadedTables;  // they have texts

TEST_F(NetworkResults, OtherThanSuccessAreLogged) {
    EXPECT_TRUE(SysPluginNet::CheckSuccess(eErrorId::Success));
    EXPECT_THAT(log, testing::IsEmpty());
    EXPECT_FALSE(SysPluginNet::CheckSuccess(eErrorId::PlayerItem_Full));
    EXPECT_THAT(log, ElementsAre("Net Error : 204002(PlayerItem_Full)"));
}

TEST_F(NetworkResults, WhatIsRefusedHasASentenceThatIsThere) {
    // Every CODE entry of the list becomes one number. GROUP and RETIRED entries expand to nothing
    // and aren't checked.
    constexpr std::uint32_t codes[] = {
#define CODE(number, name) number,
#define GROUP(number, name)
#define RETIRED(number, name)
#include "protocol/ErrorIds.inc"
#undef CODE
#undef GROUP
#undef RETIRED
    };
    int count = 0;
    for (const std::uint32_t code : codes) {
        const std::int32_t text = RefusalText::Of(eErrorId{code});
        if (text == 0) continue;
        ++count;
        // A text that isn't there comes back as its own number, so equality means that the
        // sentence is missing.
        EXPECT_NE(StringReader::GetString(text), std::to_string(text)) << NameOf(eErrorId{code});
    }
    // Without this the loop would also pass if Of returned 0 for every code.
    EXPECT_GT(count, 150);
    EXPECT_THROW(RefusalText(eErrorId::PlayerItem_Full, 1), std::logic_error);
}

}  // namespace
