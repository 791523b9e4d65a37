#pragma once

#include <string>

#include "engine/assets/Assets.h"
#include "engine/render/Texture.h"
#include "engine/ui/Graphic.h"

/// Any texture, or a part of it. In files `"picture": "Maps/Village"` adds it.
class Picture : public Graphic {
public:
    /// Null shows nothing.
    void SetTexture(std::shared_ptr<const Texture> texture);
    const std::shared_ptr<const Texture>& GetTexture() const { return _texture; }
    /// Loads the texture as soon as the picture is shown. One that comes late never replaces a newer one.
    void SetAddress(std::string address);
    /// Loads it now, shown or not, and tells whether there is one. Whatever is set meanwhile stays, and
    /// nobody is told.
    void Load(std::string address, Callback<void(bool ok)> done);
    /// What is on its way won't come, and nobody is told.
    void CancelLoad();
    /// Where its texture came from, or is to come from; empty for one that code has set.
    const std::string& Address() const { return _address; }
    /// The texture's name; empty without one.
    std::string_view TextureName() const;

    /// The part that is shown, 0 to 1 of the texture, from its top left.
    Rect Part() const { return _part; }
    void SetPart(Rect part);

    Vector2 PreferredSize(float width = 0) const override;
    void Paint(Painter& painter) override;
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;

private:
    void HandleLoaded(std::shared_ptr<const Texture> texture);

    std::string _address;
    std::shared_ptr<const Texture> _texture;
    Assets::Loading _loading;
    Rect _part{0, 0, 1, 1};
};
