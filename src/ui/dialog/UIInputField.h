#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Binder.h"

/// What a text is typed for.
enum class CheckIllegalType { Name, GuildSearch, Announcement, PlayerName };

/// Keeps characters out of the text field on its node that its purpose doesn't allow:
///
///     { "name": "guildName", "field": 1811000, "allows": "Name" }
class UIInputField : public Component {
public:
    CheckIllegalType IllegalType = CheckIllegalType::Name;

    /// Back to the sets that the type refuses.
    void SetIllegalType();
    /// One more set of refused characters, such as "[\\p{So}]".
    void AddIllegal(std::string addIllegal) { _illegalList.push_back(std::move(addIllegal)); }
    void ClearAllIllegal() { _illegalList.clear(); }

    bool CheckHasIllegal(std::string_view addedString) const;
    /// The character, or what stands for refused ones; 0 when there is nothing that does.
    char32_t OnValidateInputCheckIllegal(char32_t addedChar) const;

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    std::vector<std::string> _illegalList;
};
