#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Binder.h"
#include "protocol/enums/GuildEnums.h"

class Text;

/// A right, with a mark for each rank below the president.
class AuthorityItem : public Component {
public:
    void UpdateItem(std::int32_t authorityPKey, const std::vector<AuthorityStatus>& statuses,
                    bool hasAuthority);
    void Bind(Binder& bind) override;

private:
    void BtnClick_SetMark(int index);

    Ref<Text> AuthorityName;
    // By rank
    std::vector<Ref<Object>> CheckObj, CheckYes, CheckNo, UnUseObj;
    std::int32_t _authorityPKey = 0;
    std::vector<AuthorityStatus> status;
    bool _hasAuthority = false;  // the player may change marks
};
