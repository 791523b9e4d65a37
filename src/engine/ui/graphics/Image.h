#pragma once

#include <string>

#include "engine/render/Texture.h"
#include "engine/ui/Graphic.h"

enum class FillWay { Horizontal, Vertical, Radial };

/// A sprite, or a plain coloured area while it has none. In files `"image": "ui/panel"` adds it: the atlas
/// "ui" and its sprite "panel". An atlas that isn't loaded is asked for as soon as the image is shown.
class Image : public Graphic {
public:
    /// Loaded already, from any atlas or none. Null gives a plain area.
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    /// By atlas and sprite with a slash between them; empty for a plain area. Seen once the atlas is there;
    /// until then the image shows nothing.
    void SetAddress(std::string address);
    /// Null while there is none.
    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }

    /// The share that is seen, 0 to 1: from the left, from the bottom, or clockwise from the top.
    float Fill() const { return _fill; }
    void SetFill(float share);
    void SetFillWay(FillWay way);

    Vector2 PreferredSize(float width = 0) const override;
    void Paint(Painter& painter) override;
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;

private:
    void Look();
    Rect Area() const;
    void PaintRadial(Painter& painter, const Rect& area) const;

    std::string _address;  // of the wanted sprite; empty when it was given itself
    std::shared_ptr<const Sprite> _sprite;
    std::shared_ptr<const Atlas> _atlas;  // kept loaded while it is shown
    float _fill = 1;
    FillWay _fillWay = FillWay::Horizontal;
    bool _keepsShape = false;
};
