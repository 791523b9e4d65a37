/*
 * Binds the parts of two small gathering widgets and gives the tool widget setters for its picture
 * and number; the point widget has no logic, and its fields are filled from outside.
 */
#include "farm/gathering/CollectWidgets.h"

#include "engine/core/Binder.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(CollectPointInfo);
COMPONENT(CollectToolInfo);

void CollectPointInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, useTool, CollectNum, Stamina, StaminaText);
}

void CollectToolInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_icon, m_consumeNum, m_consumeNumObj);
}

void CollectToolInfo::SetIcon(std::shared_ptr<const Texture> texture) {
    m_icon->SetTexture(std::move(texture));
}

void CollectToolInfo::SetConsumeNum(std::int32_t num) {
    // A number of 3 reads "X3"; 0 is written as "X0" and not hidden, which is up to
    // SetNumObjActive.
    m_consumeNum->SetText("X" + std::to_string(num));
}

void CollectToolInfo::SetNumObjActive(bool show) {
    m_consumeNumObj->SetActive(show);
}
