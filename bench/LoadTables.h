/*
 * Loads the native library and creates the table manager only where they are missing, so
 * benchmarks can call it repeatedly; then runs frames until the tables report loaded.
 */
#pragma once

#include "data/GameDataManager.h"
#include "engine/Frame.h"
#include "native/Ivra.h"
#include "native/NativeManager.h"
#include "session/SysPlugin.h"

/// All tables of the game, from the game library.
inline void LoadTables() {
    if (!Native::IsLoaded()) {
        Ivra::Load("libivra.so");
        NativeManager::Initial();
    }
    if (!GameDataManager::_instance()) Object::Create("tables")->Add<GameDataManager>();
    SysPlugin::Sys_ReadLastLanguage();
    GameDataManager::LoadData(nullptr);
    while (!GameDataManager::IsLoaded())
        Frame::Run(0.1, false);
}
