#pragma once

#include <string>

#include "engine/core/Component.h"

/// Counts the living objects that were made of a template, from `Setup` until they are destroyed.
class AutoAddressablesReleaseInstance : public Component {
public:
    /// 0 for an address of which nothing was ever made.
    static int GetRefCount(const std::string& path);

    ~AutoAddressablesReleaseInstance() override { Release(); }

    void Setup(const std::string& path);
    /// Counts its object no more.
    void Release();

private:
    int* _refCounter = nullptr;  // shared by all that were made from the same address
};
