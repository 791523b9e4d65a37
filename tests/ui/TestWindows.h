#pragma once

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Template.h"
#include "engine/core/Log.h"
#include "ui/UIManager.h"

/// Windows of the tests' own, each with a file of the text given; and what is logged.
class WindowTest : public testing::Test {
protected:
    WindowTest() {
        _before = Log::SetHandler([this](Log::Level level, std::string_view text, const Object*) {
            if (level >= Log::Level::Warning) log.emplace_back(text);
        });
        UIManager::Create();
        Run();
        log.clear();
    }
    ~WindowTest() override {
        UIManager::instance()->UnloadOther();
        Run();
        Log::SetHandler(_before);
    }

    template <class T>
    static void File(std::string keys) {
        const std::string name(TypeName<T>());
        RegisterComponentKind(ComponentKindOf<T>());
        Assets::ProvideAsset<Template>(name + "/" + name, [=] {
            return Template::Read("{\"window\": \"" + name + "\", " + keys + "}", name);
        });
    }

    /// As long as a window takes to be loaded and seen, unless told otherwise.
    static void Run(int frames = 12) {
        for (int i = 0; i < frames; ++i)
            Frame::Run(0.1, false);
    }
    template <class T>
    static T& Open() {
        UIManager::OpenUI<T>();
        Run();
        return *UIManager::GetUI<T>();
    }

    std::vector<std::string> log;

private:
    Log::Handler _before;
};
