#pragma once

#include <string>

#include "engine/ui/Graphic.h"
#include "engine/ui/TextLayout.h"

/// The text inside a field, with its caret and what is selected. A line too long for its room is moved so
/// that the caret stays in sight.
class FieldText : public Graphic {
public:
    struct Selection {
        int anchor = 0, caret = 0;  // bytes; equal when nothing is selected
        friend bool operator==(const Selection&, const Selection&) = default;
    };
    void Show(const std::string& text, Selection selection, bool caretSeen);

    /// The gap between letters that is nearest to a point of the picture, as a byte of the text.
    int GapAt(Vector2 screenPoint) const;
    /// Where the caret stands, in picture pixels.
    Rect CaretArea() const;

    void Paint(Painter& painter) override;
    Vector2 PreferredSize(float width) const override;
    void Bind(Binder& bind) override;

private:
    TextStyle Style() const;
    Vector2 TopLeft() const;
    Vector2 GapPlace(int byte) const;
    void KeepCaretInSight();
    void PaintSelection(Painter& painter) const;

    float _size = 24;
    bool _wrap = false;
    std::string _text;
    Selection _selection;
    bool _caretSeen = false;
    float _moved = 0;  // how far the line is moved to the left
};
