#pragma once

#include "ui/UIBase.h"

/// The angler's tools. Nothing can be fished yet, so it stays empty.
class UIFishingTool : public UIBase {};
