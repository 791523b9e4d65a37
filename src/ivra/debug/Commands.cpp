/*
 * Runs the console's lines as commands. Creating a Command enters its function in one shared map
 * under its name; CheatCode::Do splits a line at white space and looks the first word up there. A
 * match is handed to library::Later, while an unknown word is only logged and "?" lists the names.
 * The commands read their arguments through NumberAt, which doesn't fail on missing or unreadable
 * ones.
 */
#include "ivra/debug/Commands.h"

#include <map>
#include <sstream>

#include "engine/system/NumberIn.h"
#include "ivra/core/Failures.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "protocol/records/SessionRecords.h"

namespace {

using namespace Protocol::Outer;

// The map is made on first use, so commands in other source files can register during static
// initialisation, whichever file comes first.
auto& Commands() {
    static std::map<std::string, std::function<void(const Words&)>> commands;
    return commands;
}

struct CheatCode : Twin {
    void Do(NString& line) {
        std::istringstream stream(line._ptr ? line._ptr : "");
        Words words;
        for (std::string word; stream >> word;)
            words.push_back(std::move(word));
        if (words.empty()) return;
        const auto found = Commands().find(words[0]);
        if (found == Commands().end()) {
            // It may be one of the client's, which gets the console's lines, too.
            if (words[0] != "?")
                return library::Write(library::LogLevel::Log, "not the library's: " + words[0]);
            std::string all = "the library's commands:";
            for (const auto& [name, run] : Commands())
                all += " " + name;
            return library::Write(library::LogLevel::Log, all);
        }
        // Captures copies, as `words` and the client's line are gone when this runs.
        library::Later([run = found->second, words] { run(words); });
    }
};
TWIN(CheatCode) {
    twins.Function("Do", &CheatCode::Do);
}

// How the line does. Nothing ever waits here.

const network::On packetQueue(7003, "Q_PacketQueueBlock", 0, [](auto&) {
    network::Send(Common::ePacketId::A_PacketQueueBlock,
                  Common::A_PacketQueueBlock{0, static_cast<std::uint16_t>(network::Received())});
});

const Command beside("beside", [](const Words& words) { state::SaveBeside(NumberAt(words, 1, 1)); });

const Command slow("slow", [](const Words& words) {
    network::SetDelay(words.size() > 1 ? NumberIn<double>(words[1]).value_or(0) : 0);
});

// Failures to try

const Command disconnect("disconnect", [](const Words& words) { network::Disconnect(NumberAt(words, 1)); });

/// 0 by a game master, 1 the account is used elsewhere, 2 maintenance.
const Command kick("kick", [](const Words& words) {
    network::Send(Maintain::ePacketId::N_KickPlayer, static_cast<std::uint32_t>(NumberAt(words, 1)));
});

const Command refuse("refuse", [](const Words& words) {
    // Needs a name and a number; a second word that isn't a number counts as 0.
    if (words.size() > 2) failures::Add(words[1], {static_cast<std::uint32_t>(NumberAt(words, 2))});
});

const Command silent("silent", [](const Words& words) {
    if (words.size() > 1) failures::Add(words[1], {});
});

}  // namespace

Command::Command(std::string name, std::function<void(const Words&)> run) {
    // A second command with the same name replaces the first.
    Commands()[std::move(name)] = std::move(run);
}

// Place 0 is the command itself, so arguments begin at 1: "beside" alone gives its fallback of 1.
std::int32_t NumberAt(const Words& words, std::size_t place, std::int32_t otherwise) {
    return place < words.size() ? NumberIn<std::int32_t>(words[place]).value_or(otherwise) : otherwise;
}
