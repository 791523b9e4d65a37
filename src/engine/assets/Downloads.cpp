// All content comes with the program. `assets/groups.json` says what counts as downloadable and how big it
// is: { "pk1": { "Models/House.json": 31000000 } }. A file that was downloaded once is noted in the data
// folder, so that the player isn't asked again.

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/assets/DownloadCache.h"
#include "engine/assets/Work.h"
#include "engine/core/Log.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"

namespace Assets {
namespace {

using FileList = std::vector<std::pair<std::string, std::int64_t>>;  // by path, in order, with their bytes

constexpr const char* noteName = "downloads.json";

std::int64_t Sum(const FileList& files) {
    std::int64_t bytes = 0;
    for (const auto& file : files)
        bytes += file.second;
    return bytes;
}

FileList FilesOf(const Json& group) {
    FileList files;
    for (const auto& [path, bytes] : group.items())
        files.emplace_back(path, bytes.get<std::int64_t>());
    return files;
}

FileList ReadCache() {
    try {
        if (const auto note = Files::Read(noteName)) return FilesOf(ParseJson(*note));
    } catch (const std::exception& fault) {
        Log::Warning("{}: {}; it begins anew", noteName, fault.what());
    }
    return {};
}

FileList& Cache() {
    static FileList& cache = *new FileList(ReadCache());
    return cache;
}

bool IsCached(const std::string& path) {
    const auto& cache = Cache();
    return std::any_of(cache.begin(), cache.end(), [&](auto& had) { return had.first == path; });
}

void NoteCache() {
    FileList& cache = Cache();
    while (cache.size() > 1 && Sum(cache) > cacheLimit)
        cache.erase(cache.begin());  // the oldest
    Json note = Json::object();
    for (const auto& [path, bytes] : cache)
        note[path] = bytes;
    Files::Replace(noteName, note.dump(1));
}

/// What the group still needs. Throws when the list of groups is broken.
FileList Missing(const std::string& label) {
    const auto text = ReadBuiltIn("groups.json");
    if (!text) return {};
    const Json groups = ParseJson(*text);
    const auto group = groups.find(label);
    if (group == groups.end()) return {};
    FileList files = FilesOf(*group);
    std::erase_if(files, [](const auto& file) { return IsCached(file.first); });
    return files;
}

/// One file a frame, so that its progress is seen.
struct GroupDownload : Work {
    float Step() override {
        if (!began) {
            missing = Missing(label);
            began = true;
        }
        if (next == missing.size()) {
            ok = true;
            return 1;
        }
        const auto& [path, bytes] = missing[next++];
        if (!ReadBuiltIn(path)) throw std::runtime_error("download of '" + path + "' failed");
        if (!IsCached(path)) {  // another download may have brought it
            Cache().emplace_back(path, bytes);
            NoteCache();  // at once: what breaks off goes on from here, also after a restart
        }
        received += bytes;
        const auto all = static_cast<float>(std::max<std::int64_t>(Sum(missing), 1));
        return 0.5f * static_cast<float>(received) / all;
    }
    void Report() override { done(ok); }

    std::string label;
    Callback<void(bool)> done;
    FileList missing;
    std::size_t next = 0;
    std::int64_t received = 0;
    bool began = false, ok = false;
};

}  // namespace

void Start(Callback<void(bool)> done) {
    AnswerLater([done = std::move(done)] {
        bool ok = true;
        try {
            Missing("");
        } catch (const std::exception& fault) {
            Log::Error("groups.json: {}", fault.what());
            ok = false;
        }
        done(ok);
    });
}

void DownloadSize(std::string label, Callback<void(std::optional<std::int64_t>)> done) {
    AnswerLater([label = std::move(label), done = std::move(done)] {
        std::optional<std::int64_t> bytes;
        try {
            bytes = Sum(Missing(label));
        } catch (const std::exception& fault) {
            Log::Error("groups.json: {}", fault.what());
        }
        done(bytes);
    });
}

Loading Download(std::string label, Callback<void(bool)> done) {
    auto download = std::make_unique<GroupDownload>();
    download->label = std::move(label);
    download->done = std::move(done);
    return Begin(std::move(download));
}

std::int64_t CacheBytes() {
    return Sum(Cache());
}

}  // namespace Assets
