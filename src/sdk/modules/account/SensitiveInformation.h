#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace JUX {

/// What of a session nobody else may read.
struct SensitiveInformation {
    /// An empty record for a text that isn't one.
    static SensitiveInformation CreateFromJson(std::string_view text);
    std::string ToJson() const;

    std::string accessKey;
    std::optional<std::string> SSOTokenData;  // signs the player in on the maker's web pages
};

/// Keeps the record in one of five files, enciphered; the others hold random text of the same length. The
/// account's id tells which one it is.
class SensitiveInformationObfuscator {
public:
    /// Files "VITAL0" to "VITAL4" of a folder, with the id behind the number.
    SensitiveInformationObfuscator(std::string path, std::string id);

    /// Says whose record it is. Before the first one, nothing is written.
    void SetIndexSeed(const std::string& seed);
    static int GenerateIndex(std::string_view seed);

    /// Whether all files were written. Each is there as a whole, the old one or the new one.
    bool Write(const SensitiveInformation& record);
    /// An empty record when a file is missing or can't be deciphered.
    SensitiveInformation Read() const;

private:
    static constexpr int slots = 5;

    bool WriteData(const std::string& text) const;
    bool WriteFile(const std::string& text, int slot) const;
    std::string ReadData() const;
    std::string FileName(int slot) const;
    static std::string GetRandomString(std::size_t length);

    std::string key;
    std::string indexSeed;
    int index = 0;
    std::string path;
    std::string id;
};

}  // namespace JUX
