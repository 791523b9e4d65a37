#pragma once

#include <cstdint>
#include <string>

#include "ui/UIBase.h"

class Text;
struct OnUpdateTriggerPack;

/// Lies over a cut-scene: subtitles, and a button that ends it. A gift pack that is offered meanwhile is
/// shown afterwards.
class UITimeline : public UIBase {
public:
    /// The subtitle; none for an empty text.
    void ShowText(const std::string& subtitle);

    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    void Stop();
    void HandleUpdateTriggerPack(const OnUpdateTriggerPack& offer);
    void checkHasTriggerPack();

    Ref<Text> text;
    std::int32_t _keepTriggerPackPKey = 0;  // the last one offered; 0: none
};
