#pragma once

#include <string>
#include <string_view>

#include "common/QuenbySingleton.h"
#include "engine/core/life/Callback.h"

class Picture;

/// Keeps one of each icon widget, hidden, of which lists and markers make their copies; and loads icons.
class IconManager : public QuenbySingleton<IconManager> {
public:
    /// Makes the widgets now, so that they are there when the first list needs them.
    static void Create() { Instance(); }
    void Init() override;

    /// Null, and a line in the log, while there is none of that class.
    Object* GetPrototypeObj(std::string_view widgetType) const;
    template <class T>
    T* GetPrototypeScript() const {
        const Object* object = GetPrototypeObj(TypeName<T>());
        return object ? object->Get<T>() : nullptr;
    }

    /// Hides the picture, and shows it again with the icon once that is there. Whatever the picture is given
    /// meanwhile stays. With an empty address it stays hidden.
    static void GetRawImageIcon(Picture* into, std::string iconPath, Callback<void()> done = {});
};
