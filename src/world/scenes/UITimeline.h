#pragma once

#include <string>

#include "ui/UIBase.h"

class Text;

/// Lies over a cut-scene: subtitles, and a button that ends it.
class UITimeline : public UIBase {
public:
    /// The subtitle; none for an empty text.
    void ShowText(const std::string& subtitle);

    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

private:
    void Stop();

    Ref<Text> text;
};
