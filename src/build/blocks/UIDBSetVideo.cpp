/*
 * Presents land that was just gained or raised, with its levels, gains, unlocks and a film. Setup
 * draws everything in one go from the row of the new level and the row before it, then starts the
 * animation. The film is prepared but hidden until ShowFilm, bound as a handler, switches it on.
 */
#include "build/blocks/UIDBSetVideo.h"

#include <algorithm>

#include "build/DBSetManager.h"
#include "build/blocks/BlockIcons.h"
#include "common/steps/StartEvent.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "tutorial/VideoController.h"
#include "ui/look/ClearList.h"
#include "ui/look/IconManager.h"

COMPONENT(UIDBSetVideo);

void UIDBSetVideo::Bind(Binder& bind) {
    BIND_FIELDS(bind, _video, _title, _name, _level1, _level2, _info1, _infoAdd1, _info2, _infoAdd2, _list,
                _item, _tip1, _tip2, _newItemsBG, _animator);
    BIND_HANDLERS(bind, ShowFilm, Hide);
}

void UIDBSetVideo::Setup(TYPE type, std::int32_t pkey) {
    const auto row = GameDataManager::GetData<DomainBlockList>(pkey, Key::Full);
    if (!row) return;
    const bool isNew = type == TYPE::NEW;
    // Level 3 is compared with level 2 of the same group. Level 1, or a level whose predecessor
    // has no row, is compared with itself, so its gains come out as 0.
    auto before = row->DomainLevel >= 2 ? DBSetManager::GetData(row->GroupId, row->DomainLevel - 1) : row;
    if (!before) before = row;
    // Switched on before the animator and the video are told to play.
    object->SetActive(true);
    constexpr std::int32_t newLand = 1810350, higherLevel = 1810351, gain = 1800031;
    _title->SetText(StringReader::GetString(isNew ? newLand : higherLevel));
    _name->SetText(StringReader::GetString(row->DomainName));
    // New land shows its own level in both places; an upgrade to 3 shows 2 and 3.
    _level1->SetText(std::to_string(row->DomainLevel - (isNew ? 0 : 1)));
    _level2->SetText(std::to_string(row->DomainLevel));
    ShowNewItems(*row);

    const std::int32_t spaceBefore = DBSetManager::SpaceOf(before->Pkey),
                       space = DBSetManager::SpaceOf(row->Pkey);
    _info1->SetText(std::to_string(before->DecorativePoint));
    _info2->SetText(std::to_string(spaceBefore));
    const auto more = [&](std::int32_t by) { return isNew ? "" : StringReader::GetString(gain, by); };
    _infoAdd1->SetText(more(row->DecorativePoint - before->DecorativePoint));
    _infoAdd2->SetText(more(space - spaceBefore));
    SetTextTip(*_tip1, 1811012, 1800340);
    SetTextTip(*_tip2, 1800329, 1800341);
    _animator->Play(isNew ? "UIANI_Domain_GetOrUp" : "UIANI_Domain_GetOrUp3");

    // A copy for the callback below, which thus holds the video itself and doesn't reach through
    // this panel.
    const Ref<VideoController> video = _video;
    video->Setup((isNew ? row->NewCutscene : row->LevelUpCutscene)._String(), true, {});
    video->DisableCamera = true;
    video->Play(false);
    video->object->SetActive(false);  // the animation shows it
    StartEvent::Set(video->object, [video] {
        video->Play(true);
        Log::Info("_video.Play(true);");
    });
}

void UIDBSetVideo::ShowFilm() {
    _video->object->SetActive(true);
}

// All three lists must be there, and the shortest sets the end: three icons with two names give
// two entries. This is stricter than the crop list of UIDBSetInfo, which fills missing ids with 0.
void UIDBSetVideo::ShowNewItems(const DomainBlockList& row) {
    ClearList(*_list, {_item});
    const auto icons = row.UnlockIcon.GetArray<NString>();
    const auto names = row.UnlockNameId.GetArray<std::int32_t>(),
               texts = row.UnlockDescId.GetArray<std::int32_t>();
    bool any = false;
    for (std::size_t i = 0;
         icons && names && texts && i < std::min({icons->size(), names->size(), texts->size()}); ++i) {
        const std::string icon = (*icons)[i]._String();
        if (!AddressReader::IsValid(icon)) continue;
        // Set before the picture is looked for, so an entry without one still brings up the
        // background.
        any = true;
        Object* entry = _item->Clone(_list);
        entry->SetActive(true);
        auto* picture = entry->GetBelow<Picture>(true);
        if (!picture) continue;
        SetTextTip(*picture->object, (*names)[i], (*texts)[i]);
        IconManager::GetRawImageIcon(picture, icon);
    }
    // Also runs when nothing was listed, which hides the background left from an earlier showing.
    ShowNewItemBG(any);
}

void UIDBSetVideo::ShowNewItemBG(bool show) {
    for (const auto& part : _newItemsBG)
        part->SetActive(show);
}
