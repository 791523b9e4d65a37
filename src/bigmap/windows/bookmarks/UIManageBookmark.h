#pragma once

#include <vector>

#include "protocol/records/bigmap/BigMapRecords.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class Picture;
class Text;
class Toggle;

/// A cell that the player keeps, in the list of all.
class UIManageBookmarkItem : public Component {
public:
    Protocol::Data::sBookMarkData bookMarkData;
    void Reload();
    void Bind(Binder& bind) override;

private:
    void BtnClick_Go();
    void BtnClick_Del();

    Ref<Text> memoText, gridText;
    Ref<Picture> typeImage;
};

/// All cells that the player keeps, or those with one of the signs.
class UIManageBookmark : public UIBase {
public:
    void Open() { Reload(); }
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void Reload();
    void Reflash();

    CloneList<UIManageBookmarkItem> itemTemplate;
    std::vector<Ref<Toggle>> tabToggle;  // all, then one for each type
    Ref<Text> numText;
    Ref<Object> noneObj;  // in place of the rows
};
