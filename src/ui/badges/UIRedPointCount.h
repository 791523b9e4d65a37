#pragma once

#include <string>

#include "engine/core/Binder.h"
#include "ui/badges/RedPointBase.h"

class Text;

/// The badge on a button, with or without a number: `{ "name": "buildBadge", "style": "badge" }`.
class UIRedPointCount : public Component {
public:
    void ShowRedPoint(bool isShow, std::string showCountText);
    /// As a badge's callback. Some are lit without a number.
    void ShowResults(RedPointResults results);

    void Bind(Binder& bind) override;

private:
    Ref<Object> RedPointObj;
    Ref<Text> RedPointCount;
};
