/*
 * Turns a kind and an address into a shared asset, and reads the files behind it. `LoadAnyNow`
 * hands out an asset that is still in use or has `Make` produce it; `LoadAny` wraps the same call
 * in a `Work` that reports later. What is known about assets lies in one `Store` without a lock,
 * so makers that run on other threads must not touch it. They may call `ReadFirst` and
 * `ReadBuiltIn`, whose table of pretended files has its own lock.
 */
#include "engine/assets/Assets.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <future>
#include <iterator>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>

#include "engine/assets/Work.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/system/Paths.h"

namespace Assets {
namespace {

using Key = std::pair<std::type_index, std::string>;

struct Store {
    std::map<std::type_index, MakeAsset> kinds;
    std::map<Key, std::function<AnyAsset()>> provided;
    // Weak, so this map keeps no asset alive; an expired entry counts as not there.
    std::map<Key, std::weak_ptr<const void>> kept;
    // Keys whose making is under way in `LoadAnyNow`; meeting one again means a circle.
    std::set<Key> making;
    std::set<std::type_index> beside;
    std::map<Key, std::future<AnyAsset>> coming;  // from other threads
};

Store& TheStore() {
    // Built at the first call, whatever order the static initialisers run in, and never destroyed,
    // so it can still be used while the program ends.
    static Store& store = *new Store;  // kinds register before `main`
    return store;
}

std::filesystem::path& Folder() {
    static auto& folder = *new std::filesystem::path(Paths::Assets());
    return folder;
}

std::mutex pretendLock;  // the local service reads files on threads of its own
// No value means that the file is to seem missing. `std::less<>` lets a `string_view` be looked up
// without making a string.
auto& pretended = *new std::map<std::string, std::optional<Bytes>, std::less<>>;

/// Addresses come from tables and messages too: none may name a file outside the folder.
bool StaysInside(const std::filesystem::path& path) {
    // Judged by the text of the path alone: "a/../b" is refused although it would end up inside. A
    // zero character would cut the name short when it reaches the system.
    return !path.empty() && path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end() &&
           path.native().find('\0') == std::string::npos;
}

/// The address of a window says its name twice, as "UIHint/UIHint"; all of their files lie in one folder.
/// Other places, such as "BigMap/BigMap", lie where they say.
std::string PathOf(const std::string& address) {
    const std::size_t slash = address.find('/');
    if (!address.starts_with("UI") || slash == address.npos ||
        address.substr(0, slash) != address.substr(slash + 1))
        return address;
    // "UIHint/UIHint" becomes "windows/UIHint", while "UIHint/Other" has been returned unchanged
    // above.
    return "windows" + address.substr(slash);
}

// Looks in this order: a maker provided for this very address, the result from another thread, the
// maker of the kind. A null from the last two becomes an exception; a provided maker's null is
// passed on.
AnyAsset Make(const Key& key) {
    Store& store = TheStore();
    if (const auto provided = store.provided.find(key); provided != store.provided.end())
        return provided->second();
    const auto kind = store.kinds.find(key.first);
    if (kind == store.kinds.end()) throw std::runtime_error("nobody registered this kind of asset");
    // Takes the future out of the map, as its result can be fetched only once. `get` waits if the
    // thread is still busy and rethrows what it threw.
    const auto coming = store.coming.extract(key);
    if (AnyAsset asset = coming ? coming.mapped().get() : kind->second(key.second)) return asset;
    throw std::runtime_error("the file is of another kind or broken");
}

AnyAsset FindKept(const Key& key) {
    const auto found = TheStore().kept.find(key);
    return found == TheStore().kept.end() ? nullptr : found->second.lock();
}

bool IsReady(const std::future<AnyAsset>& coming) {
    return coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

/// Has another thread make it where its kind allows. False when it is there, or has to be made here.
bool IsMadeBeside(const Key& key) {
    Store& store = TheStore();
    if (!store.beside.contains(key.first) || store.provided.contains(key) || FindKept(key)) return false;
    // However many loads ask for the same key, only the first starts a thread.
    const auto [made, isNew] = store.coming.try_emplace(key);
    if (isNew) made->second = std::async(std::launch::async, store.kinds.at(key.first), key.second);
    // Once ready it answers false, and the caller goes on to `LoadAnyNow`, where `Make` collects
    // the result.
    return !IsReady(made->second);
}

bool awaitsPictures = false;

struct AssetLoad : Work {
    float Step() override {
        // 0.5 means that the bytes may be in but the load isn't finished, so it is asked again; 1
        // ends it. Without `awaitsPictures` the first step does everything on this thread.
        if (awaitsPictures && !asset && !address.empty() && IsMadeBeside({kind, address})) return 0.5f;
        if (!asset) asset = LoadAnyNow(kind, address);
        return awaitsPictures && IsComing(kind, asset) ? 0.5f : 1;
    }
    void Report() override { report(asset); }

    std::type_index kind = typeid(void);
    std::string address;
    std::function<void(const AnyAsset&)> report;
    // Holds the asset between steps; the store's weak pointer alone would let it go.
    AnyAsset asset;
};

}  // namespace

void Pretend(std::string path, std::optional<Bytes> bytes) {
    const std::lock_guard lock(pretendLock);
    pretended[std::move(path)] = std::move(bytes);
}
void StopPretending() {
    const std::lock_guard lock(pretendLock);
    pretended.clear();
}

void SetFolder(std::string folder) {
    Folder() = std::move(folder);
}

std::optional<Bytes> ReadBuiltIn(std::string_view path) {
    {
        // Locked for the lookup and the copy only, not while the disk is read.
        const std::lock_guard lock(pretendLock);
        const auto found = pretended.find(path);
        if (found != pretended.end()) return found->second;
    }
    const std::filesystem::path inner(path);
    const auto file = Folder() / inner;
    std::error_code error;
    // The path is checked before the disk is asked. With `error`, a failed query gives false
    // instead of an exception.
    if (!StaysInside(inner) || !std::filesystem::is_regular_file(file, error)) return std::nullopt;
    std::ifstream stream(file, std::ios::binary);
    Bytes bytes(std::istreambuf_iterator<char>(stream), {});
    // Reading through the buffer leaves the stream's state alone, so this catches a file that
    // didn't open; an empty file gives empty bytes.
    if (!stream) return std::nullopt;
    return bytes;
}

Bytes ReadFirst(const std::string& address, const std::vector<std::string_view>& endings) {
    const std::string path = PathOf(address);
    for (const std::string_view ending : endings)
        if (auto bytes = ReadBuiltIn(path + std::string(ending))) return std::move(*bytes);
    throw std::runtime_error("there is no such file");
}

void RegisterAnyKind(std::type_index kind, MakeAsset make) {
    TheStore().kinds[kind] = std::move(make);
}
void LoadAnyBeside(std::type_index kind) {
    TheStore().beside.insert(kind);
}
void ProvideAny(std::type_index kind, std::string address, std::function<AnyAsset()> make) {
    // Replaces an earlier maker, but an asset that is still in use is found first and stays.
    TheStore().provided[{kind, std::move(address)}] = std::move(make);
}

AnyAsset LoadAnyNow(std::type_index kind, const std::string& address) {
    if (address.empty()) return nullptr;
    Store& store = TheStore();
    const Key key{kind, address};
    if (AnyAsset asset = FindKept(key)) return asset;

    // If A needs B and B needs A, the inner request for A gets null and the outer one goes on.
    if (!store.making.insert(key).second) {
        Log::Error("asset '{}': it contains itself", address);
        return nullptr;
    }
    AnyAsset asset;
    try {
        asset = Make(key);
        // A null leaves an expired entry, so a failure isn't remembered and the next call tries
        // again.
        store.kept[key] = asset;
    } catch (const std::exception& fault) {
        Log::Error("asset '{}': {}", address, fault.what());
    }
    // Reached after a failure too; a key left behind would make each later load look like a
    // circle.
    store.making.erase(key);
    return asset;
}

Loading LoadAny(std::type_index kind, std::string address, std::function<void(const AnyAsset&)> report) {
    auto load = std::make_unique<AssetLoad>();
    load->kind = kind;
    load->address = std::move(address);
    load->report = std::move(report);
    return Begin(std::move(load));
}

void AwaitPictures(bool await) {
    awaitsPictures = await;
}

// Futures still at work are left alone, since destroying one from `std::async` waits for its
// thread.
void FreeUnused() {
    std::erase_if(TheStore().kept, [](const auto& entry) { return entry.second.expired(); });
    // Whose loads were dropped. Others would be made again.
    std::erase_if(TheStore().coming, [](const auto& entry) { return IsReady(entry.second); });
}

static const AtStart bytesKind([] {
    RegisterAssetKind<Bytes>({".bytes", ".txt", ".json", ".csv"},
                             [](const Bytes& bytes, const std::string&) -> std::shared_ptr<const Bytes> {
                                 return std::make_shared<const Bytes>(bytes);
                             });
});

}  // namespace Assets
