/*
 * Turns the command line into an Options value, one word at a time from left to right. Flags set a
 * field, while options with a value also take the next word. An unknown word, a missing value or
 * an unusable one throws a runtime_error whose text tells the user what was wrong.
 */
#include "Options.h"

#include <cstdio>
#include <stdexcept>

namespace {

constexpr const char* help = R"(./play [options]

  --script FILE   play the commands of a file, one a line; - reads standard input
                  (src/engine/script/Script.h lists the commands)
  --fast          run frames as fast as they go; only `picture` draws
  --gallery       show all windows and widgets with sample content
  --headless      no window; with a script the client ends with it
  --data FOLDER   where saved state lies, so that runs side by side don't meet
  --size WxH      a window of that size, such as 1280x720; else the game fills the screen
  --help          this text
)";

}  // namespace

Options Options::Read(int argc, char** argv) {
    Options options;
    for (int i = 1; i < argc; ++i) {
        const std::string word = argv[i];
        const auto value = [&]() -> std::string {
            // Moves the loop's own index, so the value isn't read as an option afterwards. The
            // next word is taken whatever it looks like: --data --fast names a folder --fast.
            if (++i == argc) throw std::runtime_error(word + " needs a value; see --help");
            return argv[i];
        };
        if (word == "--help") {
            std::fputs(help, stdout);
            // Reading goes on after the help, so a bad word behind --help still throws.
            options.onlyHelp = true;
        } else if (word == "--headless") {
            options.headless = true;
        } else if (word == "--fast") {
            options.fast = true;
        } else if (word == "--gallery") {
            options.gallery = true;
        } else if (word == "--script") {
            options.script = value();
        } else if (word == "--data") {
            options.data = value();
            if (options.data.empty()) throw std::runtime_error("--data wants the name of a folder, not \"\"");
        } else if (word == "--size") {
            const std::string size = value();
            options.keepsWindow = true;
            // Both numbers must be read before the limits are tested: 1280 alone yields one number
            // and fails, 300x200 yields two but is too small.
            if (std::sscanf(size.c_str(), "%dx%d", &options.width, &options.height) != 2 ||
                options.width < 320 || options.height < 240)
                throw std::runtime_error("--size wants something like 1280x720, not " + size);
        } else {
            throw std::runtime_error("unknown option " + word + "; see --help");
        }
    }
    return options;
}
