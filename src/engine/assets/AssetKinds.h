#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

/// How each kind of asset is made. A room that has a kind of its own registers it in its source file:
///
///     const AtStart soundKind([] { Assets::RegisterAssetKind<Sound>({".ogg", ".wav"}, DecodeSound); });
namespace Assets {

using Bytes = std::string;
using AnyAsset = std::shared_ptr<const void>;

/// Makes the asset from the file's bytes; null or an exception when they are none of this kind.
template <class T>
using Decode = std::shared_ptr<const T> (*)(const Bytes& bytes, const std::string& address);

/// Of the endings, the first that has a file is read.
template <class T>
void RegisterAssetKind(std::vector<std::string_view> endings, Decode<T> decode);

/// For a kind that needs nothing but its file: other threads make what is loaded.
template <class T>
void LoadBeside();

/// An asset that code makes, such as the atlas "ui", in place of a file.
template <class T>
void ProvideAsset(std::string address, std::function<std::shared_ptr<const T>()> make);

/// The asset at once, for assets that are made of others. None when it is missing or broken, which is logged.
template <class T>
std::shared_ptr<const T> LoadNow(const std::string& address);

// Below: the same for any kind.

using MakeAsset = std::function<AnyAsset(const std::string& address)>;
void RegisterAnyKind(std::type_index kind, MakeAsset make);
void LoadAnyBeside(std::type_index kind);
void ProvideAny(std::type_index kind, std::string address, std::function<AnyAsset()> make);
AnyAsset LoadAnyNow(std::type_index kind, const std::string& address);
/// Another thread is still making its picture.
bool IsComing(std::type_index kind, const AnyAsset& asset);
/// The bytes of the first file there is; throws when there is none.
Bytes ReadFirst(const std::string& address, const std::vector<std::string_view>& endings);

template <class T>
void RegisterAssetKind(std::vector<std::string_view> endings, Decode<T> decode) {
    RegisterAnyKind(typeid(T), [endings = std::move(endings), decode](const std::string& address) {
        return decode(ReadFirst(address, endings), address);
    });
}

template <class T>
void LoadBeside() {
    LoadAnyBeside(typeid(T));
}

template <class T>
void ProvideAsset(std::string address, std::function<std::shared_ptr<const T>()> make) {
    ProvideAny(typeid(T), std::move(address), std::move(make));
}

template <class T>
std::shared_ptr<const T> LoadNow(const std::string& address) {
    return std::static_pointer_cast<const T>(LoadAnyNow(typeid(T), address));
}

}  // namespace Assets
