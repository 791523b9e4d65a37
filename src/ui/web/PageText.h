#pragma once

#include <string>
#include <string_view>
#include <vector>

/// What a web page says, without its looks.
struct PageText {
    enum class Kind { Heading, Paragraph, Entry, Link };
    struct Line {
        Kind kind;
        std::string text;
        std::string address;  // of a link, as the page has it
    };

    std::string title;
    std::vector<Line> lines;
};

/// Of HTML; anything else becomes one paragraph. At most as much as a person would read.
PageText ReadPage(std::string_view html);
