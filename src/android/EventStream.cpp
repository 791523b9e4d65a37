/*
 * Carries events from an enciphered record file to a web service. `Write` appends one line for
 * each event, `Flush` turns the record file into a batch, and `Send` posts one batch at a time.
 * `Finish` deletes a settled batch and goes on to the next, or `TryLater` sets a timer that calls
 * `Send` again. The queue is the folder itself, so memory holds just the access data, the running
 * request and the pause. `Open` has to come before the first `Flush`, as sending needs the address
 * and the keys.
 */
#include "android/EventStream.h"

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <sstream>

#include "engine/core/Log.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "engine/system/ciphers/Crypto.h"
#include "engine/system/ciphers/DeviceKey.h"
#include "engine/web/Web.h"

namespace fs = std::filesystem;

namespace {

constexpr float shortestPause = 10, longestPause = 900;

/// What can't be read any more, such as a line that was cut off, is left out.
Json ReadRecords(const std::string& file) {
    // Each line is deciphered on its own, so a damaged one costs a single event. A file that can't
    // be read gives an empty array.
    Json records = Json::array();
    std::istringstream lines(Files::Read(file).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        try {
            records.push_back(ParseJson(Crypto::DecryptAesGcm(DeviceKey(), Crypto::FromBase64(line))));
        } catch (const std::exception& error) {
            Log::Error("a recorded event is lost: {}", error.what());
        }
    }
    return records;
}

/// Whether the service is done with a batch, be it that it can't make anything of it.
bool IsSettled(const WebAnswer& answer) {
    if (answer.Failed()) return false;
    try {
        constexpr int taken = 0, unreadable = 400;
        const std::int64_t code = JsonInt(ParseJson(answer.body).at("error").at("code"));
        if (code == unreadable) Log::Error("the event service can't read a batch");
        // An unreadable batch counts as settled too: sent again it would fail the same way and
        // hold up the others.
        return code == taken || code == unreadable;
    } catch (const std::exception&) {
        return false;  // somebody else answered, such as a network that wants a sign-in
    }
}

}  // namespace

EventStream& EventStream::Of(const std::string& folder) {
    // Never destroyed, and each stream has its own allocation, so the references given out stay
    // valid while the map grows and until the program ends.
    static auto& all = *new std::map<std::string, std::unique_ptr<EventStream>>;
    auto& stream = all[folder];
    if (!stream) stream.reset(new EventStream(folder));
    return *stream;
}

fs::path EventStream::Batches() const {
    return Files::PathOf(_folder + "/batches");
}

void EventStream::Open(std::string keyId, std::string secret, std::string address) {
    _keyId = std::move(keyId);
    _secret = std::move(secret);
    _address = std::move(address);
    Send();
}

void EventStream::Write(std::string_view streamName, std::string_view text) {
    // `replace` swaps invalid UTF-8 for a substitute character; the default would throw and lose
    // the event.
    const std::string record =
        Json{{"stream", streamName}, {"data", text}}.dump(-1, ' ', false, Json::error_handler_t::replace);
    Files::Append(Recorded(), Crypto::ToBase64(Crypto::EncryptAesGcm(DeviceKey(), record)));
}

void EventStream::Flush() {
    const fs::path recorded = Files::PathOf(Recorded());
    if (fs::exists(recorded)) {
        fs::create_directories(Batches());
        // Later writes start a new record file. The random name doubles as the batch's number for
        // the service, so it has to stay the same over all attempts.
        fs::rename(recorded, Batches() / Crypto::RandomUuid());
    }
    Send();
}

void EventStream::Purge() const {
    Files::Delete(Recorded());
}

void EventStream::Send() {
    if (_isSending) return;  // the others follow its answer
    std::error_code none;    // the folder comes with the first batch
    const fs::directory_iterator batches(Batches(), none);
    if (batches == fs::directory_iterator()) return;
    // The batch stays on disk and no timer is set here; the next `Open` or `Flush` tries again.
    if (!Web::IsPrivate(_address)) return Log::Error("events wait for a service whose address is encrypted");
    // A directory has no set order, so batches may go out in another order than they were
    // recorded.
    const fs::path batch = batches->path();
    const std::string body =
        Json{{"batch", batch.filename().string()}, {"records", ReadRecords(batch.string())}}.dump();
    _isSending = true;
    // `Open` or `Flush` can get here before the timer does; the waiting attempt is then no longer
    // needed.
    _nextAttempt.Cancel();
    constexpr int longestAnswer = 30;
    // The signature covers exactly the bytes of `body`, so the same string has to be signed and
    // sent.
    Web::Post(
        {.address = _address,
         .headers = {{"Content-Type", "application/json"},
                     {"Authorization", _keyId + ' ' + Crypto::ToHex(Crypto::HmacSha256(_secret, body))}},
         .timeout = longestAnswer,
         .isSecret = true},
        body, {this, [=, this](const WebAnswer& answer) { Finish(batch, answer); }});
}

void EventStream::Finish(const fs::path& batch, const WebAnswer& answer) {
    _isSending = false;
    if (!IsSettled(answer)) return TryLater();
    _pause = 0;
    fs::remove(batch);
    Send();
}

void EventStream::TryLater() {
    // Starting from 0, failures in a row wait 10, 20, 40 and so on up to 640 seconds, then 900
    // each time. A settled batch sets the pause back to 0.
    _pause = std::clamp(_pause * 2, shortestPause, longestPause);
    _nextAttempt = CallLater({this, &EventStream::Send}, _pause);
}
