/*
 * Holds the shared copying and destruction of callbacks, and turns an owner into the life that
 * each call tests.
 */
#include "engine/core/life/Callback.h"

AnyCallback::AnyCallback(const AnyCallback&) = default;
AnyCallback::AnyCallback(AnyCallback&&) noexcept = default;
AnyCallback& AnyCallback::operator=(const AnyCallback&) = default;
AnyCallback& AnyCallback::operator=(AnyCallback&&) noexcept = default;
AnyCallback::~AnyCallback() = default;

Life AnyCallback::LifeOf(const Tracked* owner) {
    return owner ? owner->GetLife() : Life();
}
