#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "engine/system/JsonFwd.h"

/// What the library remembers of a player: one small file for each account. A feature adds its part:
///
///     const state::Part keptGuild("guild", Save, Load);
namespace state {

struct Part {
    /// `load` gets what `save` gave, or null for an account that is new or knows nothing of the feature yet.
    /// When it throws, this part alone begins anew, and a copy of the file is kept.
    Part(std::string name, std::function<Json()> save, std::function<void(const Json&)> load,
         bool isFirst = false);  // the others need it
};

/// Where all of the library's files lie.
std::filesystem::path Folder();

/// Reads the account's file into all parts, after saving the account before. Without one the player is a
/// newcomer, or `isReady`; `forget` begins anew, whatever is known. When the system refuses to open the file,
/// this throws, and nothing is written until one was opened.
void Open(std::uint64_t account, bool isReady = false, bool forget = false);
/// What parts that get null begin with: a newcomer has next to nothing, a ready player a bit of everything.
bool IsNewcomer();
std::uint64_t Account();
/// Something is different now. It is written before any answer tells the client.
void Changed();
/// The same for what nobody misses after a crash: it is written within half a minute.
void ChangedALittle();
/// Returns when all is written, or throws.
void Save();

/// In play another thread writes. Frames that take no time, as in tests, wait for the disk instead: an answer
/// always comes in the same one.
void SaveBeside(bool beside);

// The library's frame
void BeginSaving();
bool IsSaving();
/// Throws what went wrong. The player reads it, and it is tried again.
void EndSaving();

}  // namespace state
