#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "common/SceneSingleton.h"

class SysPluginNet;
struct LanguageSetting;

/// The client's front to the game library's life and log, from the first scene to the program's end. It also
/// keeps the frame rate, the picture's size and the language.
class SysPlugin : public SceneSingleton<SysPlugin> {
public:
    Ref<SysPluginNet> Net;

    // The library

    /// Takes its log and starts it. From then on it runs once a frame.
    void Init();
    /// Stops running it until the next `Init`.
    void DataInit();
    /// Ends the program.
    static void Quit();
    /// A line of the library's log: 0 as it is, 1 a warning, 2 an error.
    static void _OnGameLog(std::int32_t Type, const char* Log);
    /// A result code that ended something in the library.
    static void _OnGameLogPackedErrorID(std::int32_t Type);
    // Have the library report to these two.
    static void Sys_SetLogCallBack();
    static void Sys_SetLogPackedErrorIDCallBack();

    // Frame rate and picture

    /// For now: the next change of the default replaces it.
    static void SetFPS(std::int32_t frame);
    void SetDefaultFPS(std::int32_t frame);
    void DefaultFPS();
    void LowPowerMode(bool set);
    bool isLowPowerMode() const { return _LowPowerMode; }
    void SetGraphLow(bool flag) { GraphLow = flag; }
    bool IsGraphLow() const { return GraphLow; }
    /// The picture gets so many lines and keeps the screen's shape.
    static void SetResolution(std::int32_t height);

    // Language: numbers of `LangList`

    /// The player's choice; 0 when there was none.
    static std::int32_t Sys_GetLanguage();
    /// Loads the texts of that language and remembers the choice. False while the tables aren't there.
    static bool Sys_SetLanguage(std::int32_t lang);
    /// What the tables say of a language; 42 stands for the player's choice.
    static std::optional<LanguageSetting> Sys_LanguageSetting(std::int32_t language);
    /// A stored choice that is no language becomes the default.
    static void Sys_ReadLastLanguage();
    /// The player's choice, else the device's language, else the default. Runs when the tables are there.
    static void Sys_InitialLanguage();

    // Numbers copied out of the library's memory; none for a size below 1

    static std::optional<std::vector<std::int32_t>> IntPtrToIntArray(std::int32_t arraySize,
                                                                     const void* intPtr);
    static std::optional<std::vector<std::int16_t>> IntPtrToInt16Array(std::int32_t arraySize,
                                                                       const void* intPtr);
    /// The numbers count as signed.
    static std::optional<std::vector<std::int32_t>> IntPtrToUInt16ConvertIntArray(std::int32_t arraySize,
                                                                                  const void* intPtr);

    UpdateStage Stage() const override { return UpdateStage::Library; }

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Quitting() override;

private:
    static constexpr std::int32_t _SystemFPSNormal = 30;
    static constexpr std::int32_t _SystemFPSLowpower = 20;

    std::int32_t _SystemFPS = _SystemFPSNormal;
    bool _LowPowerMode = false;
    bool GraphLow = false;
    bool bInit = false;
};

namespace ZORProtocol {

/// Tells the server which language the player reads.
void Q_SetLanguage();

}  // namespace ZORProtocol
