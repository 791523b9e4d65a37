#pragma once

#include "ui/UIBase.h"

class Text;

/// The list of the gallery, with room for samples beside it.
class UIGallery : public UIBase {
public:
    void Bind(Binder& bind) override;

    Ref<Object> stage;

protected:
    void Init() override;

private:
    Ref<Object> entries, entry;
    Ref<Text> heading;
};
