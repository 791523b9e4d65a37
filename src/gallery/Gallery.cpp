/*
 * Keeps a list of named samples and shows them by a click or by the script command. Samples are
 * added before main; Start registers the command and starts LoadTables, which has OpenList called
 * once the tables are there. OpenList brings up the base windows and the list, whose Init makes a
 * button for each entry. An entry added after that gets no button, though the command still finds
 * it.
 */
#include "gallery/Gallery.h"

#include <iostream>
#include <stdexcept>
#include <string>
#include <vector>

#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/assets/Assets.h"
#include "engine/script/Script.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "gallery/UIGallery.h"
#include "render/Render3DModel.h"
#include "session/SysPlugin.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"

COMPONENT(UIGallery);

namespace {

struct Entry {
    // Views don't own their text, so what is passed to Add has to live as long as the program, as
    // string literals do.
    std::string_view group, name;
    void (*show)();
};

auto& Entries() {
    static auto& entries = *new std::vector<Entry>;  // source files add theirs before `main`
    return entries;
}

// Names each group once, in alphabetical order. Within a group the entries keep the order in which
// they were added.
std::vector<std::string_view> Groups() {
    std::vector<std::string_view> groups;
    for (const Entry& entry : Entries())
        if (std::find(groups.begin(), groups.end(), entry.group) == groups.end())
            groups.push_back(entry.group);
    std::sort(groups.begin(), groups.end());
    return groups;
}

// The whole name has to match, upper and lower case included. Of two entries with the same name
// the one added first is shown, whatever its group.
void ShowByName(const std::string& name) {
    // Before the list is open the base windows may be missing, and Stage would have no window to
    // ask.
    if (!UIManager::GetUI<UIGallery>()) throw std::runtime_error("the gallery isn't open yet");
    if (name.empty()) {
        // Each line is itself a command, such as "gallery Notice", and can be used in a script as
        // it is.
        for (const Entry& entry : Entries())
            std::cout << "gallery " << entry.name << '\n' << std::flush;
        return;
    }
    for (const Entry& entry : Entries())
        if (entry.name == name) return entry.show();
    throw std::runtime_error("the gallery has no '" + name + "'");
}

void OpenList() {
    UIManager::Create().LoadBaseUI();
    TutorialManager2::SetAllRecords();  // else lessons would have to open the windows first
    UIManager::OpenUI<UIGallery>();
}

Routine LoadTables() {
    // The manager has to exist before it can be asked to load. LoadData comes last, so that the
    // language is read and OpenList is waiting before the tables can be finished.
    co_await Until([] { return GameDataManager::_instance() != nullptr; });
    SysPlugin::Sys_ReadLastLanguage();
    GameDataManager::TablesLoaded().Add(&OpenList);
    GameDataManager::LoadData(nullptr);
}

}  // namespace

void Gallery::Add(std::string_view group, std::string_view name, void (*show)()) {
    Entries().push_back({group, name, show});
}

void Gallery::ShowWithModels(Callback<void()> show) {
    LoadFileManager::set_IsDownloadFinish(true);  // the stage waits for it
    // With a stage for models already there, show runs before this returns; otherwise it is kept
    // in the callback until the stage has been made.
    if (!Object::FindAll<Render3DModel>().empty()) return show();
    Assets::Instantiate("Render3DModel/Render3DModel", nullptr,
                        {UIManager::instance(), [show = std::move(show)](Object*) { show(); }});
}

// Gives the stage empty: whatever an earlier entry put there is destroyed. The list must be open,
// as its window is used without a check.
Object* Gallery::Stage() {
    Object* stage = UIManager::GetUI<UIGallery>()->stage;
    stage->DestroyChildren();
    return stage;
}

void Gallery::ShowFile(std::string_view address) {
    Assets::Instantiate(std::string(address), Stage(), {});
}

void Gallery::Start() {
    Script::AddCommand("gallery", &ShowByName);
    StartRoutine(&UIManager::Create(), LoadTables());
}

void UIGallery::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, stage, entries, entry, heading);
}

void UIGallery::Init() {
    for (const std::string_view group : Groups()) {
        // heading and entry are patterns. Their clones go under entries in the order of the list
        // and are switched on one by one, so the patterns themselves can stay hidden.
        Object* title = heading->object->Clone(entries);
        title->Get<Text>()->SetText(std::string(group));
        title->SetActive(true);
        for (const Entry& one : Entries()) {
            if (one.group != group) continue;
            Object* button = entry->Clone(entries);
            button->GetBelow<Text>(true)->SetText(std::string(one.name));
            button->Get<Button>()->click.Add(one.show);
            button->SetActive(true);
        }
    }
}
