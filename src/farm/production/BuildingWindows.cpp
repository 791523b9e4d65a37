// The windows behind buildings that work.

#include "events/BuildingEvents.h"
#include "events/RegEvent.h"
#include "farm/animals/UIAnimalHouse.h"
#include "farm/production/UIProduct.h"
#include "farm/production/UIReceive.h"
#include "ui/UIManager.h"

// Opens the window that belongs to the type of a building when one is asked for, and hands it the
// building's id. Types without a case open nothing. The table of listeners below ties the function
// to its event.
static void OpenWindow(const RequestBuildingWindow& request) {
    switch (request.Type) {
        case eBuildingType::Produce:
            return UIManager::OpenUI<UIProduct>(request.BuildingID);
        case eBuildingType::Income:
            return UIManager::OpenUI<UIReceive>(request.BuildingID);
        case eBuildingType::AnimalHouse:
            return UIManager::OpenUI<UIAnimalHouse>(request.BuildingID);
        default:
            return;
    }
}
static const RegEvent listeners[] = {&OpenWindow};
