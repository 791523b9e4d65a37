#pragma once

#include <memory>

#include "data/rows/ProductionRows.h"
#include "engine/core/Component.h"

class AutoRawImage;
class Picture;
class Text;
class Texture;

/// What the bubble over a place to gather tells. The place itself (`CollectEntity`) fills it.
class CollectPointInfo : public Component {
public:
    Ref<AutoRawImage> useTool;
    Ref<Text> CollectNum;  // how often one can still gather
    Ref<Object> Stamina;
    Ref<Text> StaminaText;  // what it costs

    void Bind(Binder& bind) override;
};

/// A thing that helps to gather, and how many of it are used up.
class CollectToolInfo : public Component {
public:
    ::CollectionItem CollectionItem{};

    void SetIcon(std::shared_ptr<const Texture> texture);
    void SetConsumeNum(std::int32_t num);
    void SetNumObjActive(bool show);
    Picture* GetIconRawImage() const { return m_icon; }

    void Bind(Binder& bind) override;

private:
    Ref<Picture> m_icon;
    Ref<Text> m_consumeNum;
    Ref<Object> m_consumeNumObj;
};
