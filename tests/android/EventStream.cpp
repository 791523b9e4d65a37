/*
 * Checks the device's event stream against a local service that can be told to fail, to delay or
 * to be well again. An event passes through two places on disk: write adds it to the recorder, and
 * flush moves what is recorded into batches, which stay until they have been delivered or given
 * up. The tests let frames pass and compare the bytes left in the batches with the requests and
 * events that the service has counted. All of them share one folder, so each has to leave it
 * without batches.
 */
#include "android/EventStream.h"

#include "engine/assets/Assets.h"
#include "engine/system/Files.h"
#include "sdk/core/SdkTest.h"
#include "services/AccountService.h"

namespace JUX {
namespace {

namespace fs = std::filesystem;

/// A stream of the device that leads to the local service, and files of its own.
class EventStreams : public SdkTest {
protected:
    // The service is an optional so that it starts after the old events are deleted; a plain
    // member would be there before this body runs.
    EventStreams() {
        Files::Delete("service/events.json");
        service.emplace();
    }
    // A batch left here would be sent during the next test and spoil its counts, so the service is
    // made well and the folder given time to empty.
    ~EventStreams() override {
        service->Tell("well");
        FramesUntil([&] { return Left() == 0; }, 60);
    }

    /// What the game does at each start of the SDK.
    Java::Object Open(const std::string& streamName = "events") const {
        // The keys are those the game ships with. Opening a stream also sends the batches it finds
        // in the folder.
        const Json configuration = ParseJson(Assets::ReadBuiltIn("JUXSDK/server_config.json").value());
        const Json& keys = configuration["_"]["ec"]["v1"]["streams"];
        return Java::New("com.jux.sdk.kestrel.AWSKinesisWrapper", JsonText(keys[0]), JsonText(keys[1]),
                         "http://" + service->HostAndPort() + "/events", streamName, folder);
    }
    // The device's ID goes into each packet so that a test can look for it where it mustn't be.
    static std::string Packet(const std::string& name) {
        return Json{{"event", {{"name", name}}}, {"context", {{"udid", "device-secret"}}}}.dump();
    }
    static void Send(const Java::Object& stream, const std::string& name) {
        stream->Call("write", Packet(name), "events");
        stream->Call("flush");
    }

    /// Bytes that haven't been sent.
    std::uint64_t Left() const { return Files::Size(folder + "/batches"); }
    // No file yet counts as no events.
    std::size_t Come() const {
        const auto text = Files::Read("service/events.json");
        return text ? Json::parse(*text)["events"].size() : 0;
    }
    // The service answers no with an error, which arrives here as an exception.
    bool HasCome(const std::string& name) {
        try {
            service->Tell("event " + name);
            return true;
        } catch (const std::runtime_error&) {
            return false;
        }
    }

    std::optional<AccountService> service;
    const std::string folder = Files::PathOf("cache/test-events").string();
};

TEST_F(EventStreams, KeepRecordsEncipheredUntilTheyAreFlushed) {
    // The name looks like a path that leads out of the folder. The records must still land inside
    // it, and the name mustn't be readable there.
    const auto stream = Open("../../settings");
    stream->Call("write", Packet("one"), "../../settings");
    stream->Call("write", Packet("two"), "../../settings");
    const auto recorded = [&] {
        return Java::Call("com.jux.kestrel.FileHelper", "getFileSize", folder + "/KinesisRecorder").Long();
    };
    EXPECT_GT(recorded(), 0);
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        const std::string text = Files::Read(entry.path().string()).value();
        EXPECT_EQ(text.find("device"), text.npos);
        EXPECT_EQ(text.find("settings"), text.npos);
    }
    // Not a record that the stream wrote. The flush still has to empty the recorder and deliver
    // the two real ones.
    Files::Append(folder + "/KinesisRecorder/records", "bm9uc2Vuc2U=");  // costs no other
    stream->Call("flush");
    EXPECT_EQ(recorded(), 0);
    FramesUntil([&] { return Left() == 0; });
    EXPECT_EQ(Come(), 2u);
    EXPECT_TRUE(HasCome("two"));
    EXPECT_FALSE(HasCome("three"));
    EXPECT_EQ(Files::Read("service/events.json")->find("device-secret"), std::string::npos);

    stream->Call("write", Packet("three"), "events");
    // Drops what is written but not yet flushed, so the flush after it has nothing to make a batch
    // of.
    stream->Call("purgeBuffer");
    stream->Call("flush");
    EXPECT_EQ(Left(), 0u);
}

TEST_F(EventStreams, TryAgainUntilTheServiceAnswers) {
    const auto stream = Open();
    for (const char* trouble : {"fail 503", "refuse 12", "nonsense", "cut"}) {
        service->Tell(std::string("once ") + trouble + " events");
        const int before = service->CountOf("events");
        Send(stream, trouble);
        FramesUntil([&] { return service->CountOf("events") > before; });
        // Some more frames, to see that the batch outlives the failed attempt.
        Frames(20);
        EXPECT_GT(Left(), 0u) << trouble;
        FramesUntil([&] { return Left() == 0; }, 0.1);
        // One request that went wrong and one that succeeded. Over the four troubles that makes
        // eight requests but four events.
        EXPECT_EQ(service->CountOf("events") - before, 2) << trouble;
    }
    EXPECT_EQ(Come(), 4u) << "a batch that comes twice counts once";
}

TEST_F(EventStreams, SendWhatAnEarlierStartHasLeft) {
    // Without "once" the trouble lasts until the service is told "well".
    service->Tell("fail 503 events");
    Send(Open(), "early");
    Frames(50);
    EXPECT_GT(Left(), 0u);
    service->Tell("well");
    service->Tell("once delay 1 events");
    // Counted after the failures, so that the one request expected below is the new one.
    const int before = service->CountOf("events");
    Open();
    Open();  // while the first batch is under way
    FramesUntil([&] { return Left() == 0; }, 0);
    EXPECT_EQ(service->CountOf("events") - before, 1);
    EXPECT_TRUE(HasCome("early"));
}

TEST_F(EventStreams, GiveUpABatchThatNobodyCanRead) {
    // This object doesn't flush; its text leaves through the shared folder with the next one's. It
    // must not keep the sound event's batch from going.
    Open()->Call("write", "no packet", "events");
    Send(Open(), "sound");
    FramesUntil([&] { return Left() == 0; });
    EXPECT_TRUE(Logged("can't read a batch"));
}

TEST_F(EventStreams, GoNowhereUnencrypted) {
    // The local service is reached over plain http too, so it is the foreign host that makes the
    // stream refuse. The batch is kept, not dropped.
    const auto stream = Java::New("com.jux.sdk.kestrel.AWSKinesisWrapper", "id", "key", "http://example.org",
                                  "events", folder);
    Send(stream, "private");
    EXPECT_TRUE(Logged("whose address is encrypted"));
    EXPECT_GT(Left(), 0u);
    // A stream with the right address takes over the batch, or the destructor would wait for it in
    // vain.
    Open();
}

TEST_F(EventStreams, AreTakenFromThoseWithTheKeysAlone) {
    const auto stream = Java::New("com.jux.sdk.kestrel.AWSKinesisWrapper", "id", "wrong",
                                  "http://" + service->HostAndPort() + "/events", "events", folder);
    Send(stream, "strange");
    // The request does reach the service, which doesn't take the event; the batch therefore stays.
    FramesUntil([&] { return service->CountOf("events") > 0; });
    Frames(20);
    EXPECT_FALSE(HasCome("strange"));
    EXPECT_GT(Left(), 0u);
    Open();
}

}  // namespace
}  // namespace JUX
