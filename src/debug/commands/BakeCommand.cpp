// For scenes whose corners are darkened beforehand: `bake well Corner.png` works out how open each place of
// the models below the node "well" is, writes it into a picture and prints what the node's `SceneBaker`
// needs.

#include <sstream>
#include <stdexcept>

#include <fmt/format.h>

#include "engine/core/AtStart.h"
#include "engine/core/Object.h"
#include "engine/render/Png.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/script/Script.h"
#include "render/occlusion/MeshEx.h"
#include "render/occlusion/SceneBaker.h"
#include "render/occlusion/TexturePacker.h"

static void Bake(const std::string& rest) {
    std::istringstream words(rest);
    std::string node, file;
    words >> node >> file;
    Object* root = Object::FindShown(node);
    if (!root) throw std::runtime_error("no node '" + node + "' is shown");
    const int padding = std::exchange(BakerSettings::padding, 2);
    auto* baker = root->GetOrAdd<SceneBaker>();
    baker->Init();
    baker->Execute();
    baker->Release();
    BakerSettings::padding = padding;
    if (!WritePng(file, TexturePacker::size, TexturePacker::size, baker->AtlasPixels()))
        throw std::runtime_error(file + " can't be written");
    std::string renderers, offsets;
    for (std::size_t i = 0; i < baker->UVOffsets().size(); ++i) {
        const Vector4& offset = baker->UVOffsets()[i];
        const char* comma = i == 0 ? "" : ", ";
        renderers += fmt::format("{}\"{}\"", comma, baker->Renderers()[i]->object->Name());
        offsets += fmt::format("{}[{}, {}, {}, {}]", comma, offset.x, offset.y, offset.z, offset.w);
    }
    fmt::print("\"m_Renderers\": [{}], \"m_UVOffsets\": [{}]\n", renderers, offsets);
    baker->ApplyAO();
}
static const AtStart bakeCommand([] { Script::AddCommand("bake", &Bake); });
