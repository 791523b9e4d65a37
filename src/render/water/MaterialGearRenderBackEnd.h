#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Component.h"

/// What the graphics card can do, shaders by other names, and quiet for a special picture.
class MaterialGearRenderBackEnd : public Component {
public:
    /// Until the end nothing has a shadow, and if wanted no fog.
    static void OnRenderBegin(bool ignoreFog, bool ignoreTerrain);
    static void OnRenderEnd();

    /// Render textures of half floats.
    static bool supportSM3();
    static bool supportDepth() { return true; }
    static bool supportGpuInstance() { return !isSupportEmulator(); }
    /// A phone without anything that a hand could feel or move is none.
    static bool isSupportEmulator();
    static bool CheckEmulator();

    /// Unless the name is taken. A shader is known by its own name.
    static void AddShader(std::string shader, const std::string& name);
    static std::string ShaderFind(const std::string& name);

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    static inline std::map<std::string, std::string> shaders;
    static inline Ref<MaterialGearRenderBackEnd> instance;
    static inline bool mSupportSM3 = false, mCheckEmulator = true;

    std::vector<std::string> holdList;
};
