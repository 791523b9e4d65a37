#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/assets/AssetKinds.h"
#include "engine/core/life/Callback.h"
#include "engine/core/life/Ref.h"

class Object;
class Scene;

/// Content by its address, such as "Table/ItemPrice" or "UIHint/UIHint". An address is a path below `assets/`
/// without its ending.
///
/// A load reports exactly once, in a later frame: the asset, or none. An asset lives as long as somebody
/// keeps it.
namespace Assets {

/// A built-in file at once, by its path with its ending; none when missing. Needs no start.
std::optional<Bytes> ReadBuiltIn(std::string_view path);

/// Another folder than `assets/`, for tests.
void SetFolder(std::string folder);
/// From now on the file reads so, or is missing for none; for scripts and tests. What is loaded stays.
void Pretend(std::string path, std::optional<Bytes> bytes);
/// All files are as they were.
void StopPretending();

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

Loading LoadAny(std::type_index kind, std::string address, std::function<void(const AnyAsset&)> report);

/// T: `Bytes`, `Texture`, `Sprite` ("Icons/Coins[coin]" names one of an atlas), `Atlas`, `Material`, `Sound`,
/// `Template`, `Model`.
template <class T>
Loading Load(std::string address, Callback<void(std::shared_ptr<const T>)> done) {
    return LoadAny(typeid(T), std::move(address), [done = std::move(done)](const AnyAsset& asset) {
        done(std::static_pointer_cast<const T>(asset));
    });
}

/// Makes the objects of a template below the parent, or at the top of the active scene. None when the parent
/// has gone meanwhile. The template is kept until the last object made from it has gone.
Loading Instantiate(std::string address, Ref<Object> parent, Callback<void(Object*)> done);

/// Pictures that are loaded from now on keep half their pixels each way, for devices with little memory.
void HalvePictures(bool halve);
/// Forgets what nobody keeps.
void FreeUnused();
/// Whether any load, download or scene is under way.
bool IsBusy();

// Scenes

enum class SceneMode {
    Alone,  // the old objects go at one frame's end, the new ones come in the next frame
    Beside  // added to what is there
};

/// Reports the scene, or none: then nothing has changed. One that is loaded alone is the active scene.
Loading LoadScene(std::string address, SceneMode mode, Callback<void(Scene*)> done);
/// The program's first scene, alone and at once, so that its objects are there before the first frame. Throws
/// `std::runtime_error` when it can't be read.
void OpenFirstScene(std::string address);

// Groups by label

/// Bytes still missing (0 for an unknown label), or none on failure.
void DownloadSize(std::string label, Callback<void(std::optional<std::int64_t>)> done);
Loading Download(std::string label, Callback<void(bool ok)> done);
std::int64_t CacheBytes();

}  // namespace Assets
