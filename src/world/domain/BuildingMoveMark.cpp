/*
 * Lifts a building's model and surrounds it with arrows. `ShowFocusMark` starts the load, and when
 * the arrows arrive, the caller's function or else `Setup` places them.
 */
#include "world/domain/BuildingMoveMark.h"

#include "data/AddressReader.h"
#include "engine/core/Binder.h"
#include "world/domain/Building.h"

COMPONENT(BuildingMoveMark);

void BuildingMoveMark::Bind(Binder& bind) {
    BIND_FIELDS(bind, markX1, markX2, markZ1, markZ2);
}

void BuildingMoveMark::Setup(int width, int height) {
    const auto place = [](Object* arrow, Vector3 position) {
        if (arrow) arrow->transform.SetLocalPosition(position);
    };
    place(markX1, {width, 0, 0});
    place(markX2, {-width, 0, 0});
    place(markZ1, {0, 0, height});
    place(markZ2, {0, 0, -height});
}

void Building::ShowFocusFloat(bool show) {
    floats = show ? showFloatHeight : 0;
    Vector3 position = modelRoot->transform.LocalPosition();
    // Counted from the original height, so repeated calls don't add up.
    position.y = modelOriginPos.y + floats;
    modelRoot->transform.SetLocalPosition(position);
}

void Building::ShowFocusMark(bool show, Callback<void(BuildingMoveMark*)> setUp) {
    if (show == moveMark) return;
    moveMark = show;
    if (!show) {
        if (moveMarkObj) moveMarkObj->object->Destroy();
        moveMarkObj = nullptr;
        return;
    }
    const auto take = [this, setUp = std::move(setUp)](BuildingMoveMark* mark) {
        if (!mark) return;
        // The load may end after the mark was switched off, or after another load has already
        // brought one; the late arrival is destroyed.
        if (moveMarkObj || !moveMark) return mark->object->Destroy();
        moveMarkObj = mark;
        setUp.IsSet() ? setUp(mark) : mark->Setup(gridSizeX, gridSizeY);
    };
    Load<BuildingMoveMark>(AddressReader::GetAddress(89000042), modelRoot, {this, take});
}
