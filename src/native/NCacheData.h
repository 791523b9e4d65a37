#pragma once

#include <string>

#include "native/NativeComponent.h"

/// The few values that pass between the client and the game library outside of messages: the login's address
/// and key, the last error, the place to enter, the fishing tools. Both sides read and write them by key.
///
/// A key holds one value; setting it with another type replaces that.
class NCacheData : public NativeComponent {
public:
    static NCacheData* _instance();

    /// 0, 0 and the empty text when the key holds nothing of that type.
    static std::int32_t GetInt(const std::string& key);
    static float GetFloat(const std::string& key);
    static std::string GetString(const std::string& key);
    static bool HasKey(const std::string& key);
    static void SetInt(const std::string& key, std::int32_t value);
    static void SetFloat(const std::string& key, float value);
    static void SetString(const std::string& key, const std::string& value);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();

    /// The last result code that wasn't success; later successes leave it.
    static std::int32_t error() { return GetInt("error"); }
    static void set_error(std::int32_t value) { SetInt("error", value); }
    static std::int32_t playerID() { return GetInt("playerID"); }
    static void set_playerID(std::int32_t value) { SetInt("playerID", value); }

    // Results of the last reads, which the library fetches by name.
    std::int32_t intTemp = 0;
    float floatTemp = 0;
    std::string stringTemp;
    bool boolTemp = false;

protected:
    void Created() override;
    void Destroyed() override;
};
