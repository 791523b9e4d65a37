#pragma once

#include "engine/core/Component.h"
#include "tutorial/TutorialTable.h"

class UIRect;

/// Lessons may point at this node of the interface, by the tag: `"components": { "TeachMark": { "teachTag":
/// "Build" } }`.
class TeachMark : public Component {
public:
    std::string teachTag;
    TutorialMarkType itemType{};

    /// The rectangle that stands for it.
    UIRect* RealTarget() const { return object->Rect(); }
    /// Tells it from others with the same tag.
    virtual std::int32_t GetCheckPKey() const { return 0; }

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Destroyed() override;
};

/// One of several with the same tag, such as the cards of a list. The component beside or above it that
/// derives from `TeachMarkItemInterface` has the key, or the one on another node that is named.
class TeachMarkItem : public TeachMark {
public:
    Ref<Object> TargetComponent;

    std::int32_t GetCheckPKey() const override;
    void Bind(Binder& bind) override;
};
