/*
 * Turns the text of a node tree into a template that can be made many times. Read parses the text,
 * lets the theme's styles work on the tree, then loads each template that the tree names, so that
 * making finds them ready. Make leaves the objects to a fresh TemplateMaker, which looks the inner
 * templates up by address.
 */
#include "engine/assets/Template.h"

#include <stdexcept>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/TemplateMaker.h"
#include "engine/core/AtStart.h"
#include "engine/system/Json.h"
#include "engine/ui/Theme.h"

std::shared_ptr<const Template> Template::Read(std::string_view text, std::string address) {
    auto made = std::make_shared<Template>();
    made->_address = std::move(address);
    Json tree = ParseJson(text);
    Theme::ApplyStyles(tree);
    made->_tree = std::make_shared<const Json>(std::move(tree));
    if (!made->_tree->is_object()) throw std::runtime_error("expected a node in { }");
    made->ReadInner(*made->_tree);
    return made;
}

void Template::ReadInner(const Json& node) {
    if (!node.is_object()) return;
    if (const auto named = node.find("template"); named != node.end() && named->is_string()) {
        const auto address = named->get<std::string>();
        // Null is kept for one that couldn't be read, so a second node that names it doesn't load
        // it again; the maker reports it.
        if (!_inner.contains(address)) _inner[address] = Assets::LoadNow<Template>(address);
    }
    if (const auto nodes = node.find("nodes"); nodes != node.end() && nodes->is_array())
        for (const Json& one : *nodes)
            ReadInner(one);
}

const Template* Template::Inner(const std::string& address) const {
    const auto found = _inner.find(address);
    return found == _inner.end() ? nullptr : found->second.get();
}

Object* Template::Make(Object* parent) const {
    return TemplateMaker().Make(*this, parent);
}

static const AtStart templateKind([] {
    Assets::RegisterAssetKind<Template>({".json"},
                                        [](const Assets::Bytes& bytes, const std::string& address) {
                                            return Template::Read(bytes, address);
                                        });
});
