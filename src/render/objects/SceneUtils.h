#pragma once

#include <vector>

#include "engine/core/Binder.h"

/// The root of things that were strewn over a scene. It never keeps what the scene says of them.
class ScatterRoot : public Component {
public:
    std::vector<Ref<Object>> scatteredObjects;

    void Bind(Binder& bind) override { BIND_FIELDS(bind, scatteredObjects); }

protected:
    void Created() override { scatteredObjects.clear(); }
};

/// For preparing scenes.
namespace SceneUtils {

/// Whether an object may be drawn in one batch with others: it is small, never moves, and nothing does
/// anything with it.
bool CheckCanStatic(const Object& go);
bool CanExportModelInfo(const Object& go);

}  // namespace SceneUtils
