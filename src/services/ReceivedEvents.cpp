/*
 * Takes signed batches of client events and keeps them in one JSON document, held in memory and
 * written to a file. A request passes the signature check first, then its packets are read and
 * their device ids hashed, and only then is the lock taken to compare the batch number and store
 * the batch. The constructor loads the same file, so batch numbers from earlier runs still count
 * as duplicates.
 */
#include "services/ReceivedEvents.h"

#include <algorithm>
#include <stdexcept>

#include <httplib.h>

#include "engine/assets/Assets.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "engine/system/ciphers/Crypto.h"
#include "services/StoredDocument.h"

namespace {

constexpr std::string_view eventsFile = "service/events.json";
enum Outcome { Taken = 0, Damaged = 400, Stranger = 403 };

/// Whether it was signed with the keys that the configuration gives out.
bool IsKnown(const httplib::Request& request) {
    // Without the built-in file the empty object has no `_`, so `at` throws and `Answer` gives
    // 400, not 403.
    const Json configuration = ParseJson(Assets::ReadBuiltIn("JUXSDK/server_config.json").value_or("{}"));
    const Json& streams = configuration.at("_").at("ec").at("v1").at("streams");
    // The second entry of `streams` is the key, the first stands in front of the signature in the
    // header. The HMAC covers the body as it came, before any parsing.
    const std::string signature = Crypto::ToHex(Crypto::HmacSha256(JsonText(streams.at(1)), request.body));
    return request.get_header_value("Authorization") == JsonText(streams.at(0)) + ' ' + signature;
}

Json ReadPackets(const Json& batch) {
    Json packets = Json::array();
    for (const Json& record : batch.at("records")) {
        Json packet = ParseJson(JsonText(record.at("data")));
        packet["stream"] = JsonText(record.at("stream"));
        // Throws unless the name is a string, because `Expect` reads it later without a check.
        packet.at("event").at("name").get_ref<const std::string&>();
        Json& device = packet.at("context").at("udid");
        device = Crypto::ToHex(Crypto::Sha256(JsonText(device)));
        packets.push_back(std::move(packet));
    }
    return packets;
}

// `Expect` uses `[]` on constant JSON, which must not meet a missing key, so a file has to prove
// its shape before it replaces the empty document.
void Check(const Json& document) {
    for (const Json& number : document.at("batches").get_ref<const Json::array_t&>())
        number.get_ref<const std::string&>();
    for (const Json& packet : document.at("events").get_ref<const Json::array_t&>())
        packet.at("event").at("name").get_ref<const std::string&>();
}

}  // namespace

ReceivedEvents::ReceivedEvents()
    : _document(std::make_unique<Json>(Json{{"batches", Json::array()}, {"events", Json::array()}})) {
    ReadStored(eventsFile, "the list of events", [this](const Json& document) {
        Check(document);
        *_document = document;
    });
}

ReceivedEvents::~ReceivedEvents() = default;

int ReceivedEvents::Answer(const httplib::Request& request) {
    try {
        if (!IsKnown(request)) return Stranger;
        Take(request.body);
        return Taken;
    } catch (const std::system_error&) {
        throw;  // the batch is fine, only the disk isn't
    } catch (const std::exception&) {
        return Damaged;
    }
}

void ReceivedEvents::Take(const std::string& batch) {
    const Json read = ParseJson(batch);
    const Json number = JsonText(read.at("batch"));
    const Json packets = ReadPackets(read);
    const std::lock_guard lock(_lock);
    // Changes go to a copy: if writing the file throws, memory still lacks the number, and the
    // same batch sent again isn't taken for a duplicate.
    Json document = *_document;
    if (std::ranges::find(document["batches"], number) != document["batches"].end()) return;
    document["batches"].push_back(number);
    document["events"].insert(document["events"].end(), packets.begin(), packets.end());
    Files::Replace(eventsFile, document.dump(4) + '\n');
    *_document = std::move(document);
}

void ReceivedEvents::Expect(const std::string& name) const {
    const std::lock_guard lock(_lock);
    std::string others;
    for (const Json& packet : _document->at("events")) {
        const std::string& come = packet["event"]["name"].get_ref<const std::string&>();
        if (come == name) return;
        others += ' ' + come;
    }
    throw std::runtime_error("it hasn't come, only" + others);
}
