#pragma once

#include <string>

#include "engine/core/Binder.h"

class Picture;
class Texture;

/// Loads the picture on its node from an address and hides it until it is there:
///
///     { "name": "photo", "icon": "Icon/profile_traveller", "box": [96, 96] }
///
/// With `"isLanguage": true` there is one picture for each language, such as "Title_Eng".
class AutoRawImage : public Component {
public:
    /// Nothing happens when that very picture is on show.
    void Reload(const std::string& path);
    /// Null hides it.
    void Reload(std::shared_ptr<const Texture> texture);
    void Hide();
    /// What is on its way won't come.
    void CancelLoad();

    /// A picture has come, or was given.
    Event<> onLoadSuccessEvent;

    /// Hides its whole node, not the picture alone.
    bool hideByDeactivateElseDisable = true;

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    Picture& Image();
    bool IsSeen();
    void SetSeen(bool seen);
    void HandleLoaded(bool ok);

    std::string IconAddress;
    bool isLanguage = false;
    bool _settedTexture = false;  // by code: the address of the file no longer counts
};

/// The address of a picture's version for the player's language.
std::string AddressForLanguage(const std::string& address);
