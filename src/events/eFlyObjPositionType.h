#pragma once

/// What a place is counted in that a message or a flying reward starts from.
enum class eFlyObjPositionType {
    SceneObj,  // the world
    UIObj      // the interface
};
