#pragma once

#include <map>
#include <vector>

#include "engine/core/Component.h"
#include "protocol/records/bigmap/BigMapRecords.h"

/// Cells of the big map that the player keeps, as far as the server has taken them; what it refuses is taken
/// back. It is there while the map is. Event: `OnUpdateBigMapBookmark`.
class BookMarks : public Component {
public:
    using sBookMarkData = Protocol::Data::sBookMarkData;

    static BookMarks* instance() { return _instance; }

    /// By slot, 0 to 19. `Type` 0 is an empty one.
    const std::map<std::int32_t, sBookMarkData>& bookMarkDatas() const { return _bookMarkDatas; }
    /// Null for an empty slot.
    const sBookMarkData* Find(std::int32_t index) const;

    /// Into its slot, in place of what is there.
    void Q_AddBookMark(const sBookMarkData& data);
    /// Does nothing for an empty slot.
    void Q_RemoveBookMark(std::int32_t index);
    void Q_QueryBookMark();

protected:
    void Attached() override;

private:
    void A_AddBookMark(Protocol::eErrorId result);
    void A_RemoveBookMark(Protocol::eErrorId result);
    void A_ModifyBookMark(Protocol::eErrorId result);
    void Tell(Protocol::eErrorId result, std::int32_t text);
    void A_QueryBookMark(const Protocol::Outer::BigMap::ResultList& answer,
                         const std::vector<sBookMarkData>& bookMarks);

    static inline Ref<BookMarks> _instance;

    std::map<std::int32_t, sBookMarkData> _bookMarkDatas;
};
