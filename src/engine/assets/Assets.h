#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Callback.h"

/// Content by its address, such as "Table/ItemPrice" or "UIHint/UIHint". An address is a path below `assets/`
/// without its ending.
///
/// A load reports exactly once, in a later frame: the asset, or none. An asset lives as long as somebody
/// keeps it.
namespace Assets {

using Bytes = std::string;

/// A built-in file at once, by its path with its ending; none when missing. Needs no start.
std::optional<Bytes> ReadBuiltIn(std::string_view path);

/// Starts the asset system; success or failure in a later frame. It may be tried again. Loads work before
/// that.
void Start(Callback<void(bool ok)> done);

/// Names a running load or download.
class Loading {
public:
    /// Share done, 0 to 1. Features show twice this value, so it is 0.5 when all bytes are in.
    float Done() const;
    bool IsRunning() const;
    /// The report won't come.
    void Drop();

    std::uint64_t number = 0;
};

/// T: `Bytes`, `Texture`, `Sprite` ("Icons/Coins[coin]" names one of an atlas), `Atlas`, `Material`, `Sound`,
/// `Template`, `Model`.
template <class T>
Loading Load(std::string address, Callback<void(std::shared_ptr<const T>)> done);

/// Frees what nobody keeps.
void FreeUnused();
/// Whether any load, download or scene is under way.
bool IsBusy();

// Groups by label

/// Bytes still missing (0 for an unknown label), or none on failure.
void DownloadSize(std::string label, Callback<void(std::optional<std::int64_t>)> done);
Loading Download(std::string label, Callback<void(bool ok)> done);
std::int64_t CacheBytes();
void SetCacheLimit(std::int64_t bytes);

}  // namespace Assets
