/*
 * Keeps each receipt as a JSON file named after its number. Writing the same number again
 * therefore replaces the earlier state, and removing needs no more than the number.
 */
#include "common/Receipts.h"

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/system/Json.h"
#include "engine/system/WholeFile.h"

namespace {

std::filesystem::path Folder() {
    // Without the variable, the receipts lie below the current working folder.
    const char* data = std::getenv("IVRA_DATA_FOLDER");  // the game library's
    return std::filesystem::path(data ? data : ".") / "receipts";
}
std::filesystem::path FileOf(std::uint64_t number) {
    return Folder() / (std::to_string(number) + ".json");
}

Receipt Read(const std::filesystem::path& file) {
    try {
        const Json json = ParseJson(WholeFile::Read(file).value_or(""));
        return {json.at("number"), json.at("player"), json.at("offer"), json.at("isOpen")};
    } catch (const std::exception&) {
        // The default receipt has the number 0, by which `All` knows that the file held none.
        return {};
    }
}

}  // namespace

void Receipts::Write(const Receipt& receipt) {
    const Json json = {{"number", receipt.number},
                       {"player", receipt.player},
                       {"offer", receipt.offer},
                       {"isOpen", receipt.isOpen}};
    WholeFile::Replace(FileOf(receipt.number), json.dump());
}

std::vector<Receipt> Receipts::All() {
    std::vector<Receipt> all;
    // With an error code, a folder that can't be opened gives an iterator already at its end
    // instead of an exception, so the list is simply empty.
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(Folder(), none))
        if (const Receipt receipt = Read(file.path()); receipt.number != 0) all.push_back(receipt);
    return all;
}

void Receipts::Remove(std::uint64_t number) {
    std::error_code ignored;  // its number is known, so it isn't delivered again
    std::filesystem::remove(FileOf(number), ignored);
}
