/*
 * Keeps one table per class name and answers the lookups by name. Source files fill the tables
 * during static initialisation through `REACHED_BY_LIBRARY`; later a lookup tries the class's own
 * table and then the one of `NativeComponent`.
 */
#include "native/NativeTable.h"

#include "native/NativeComponent.h"

NativeTable& NativeTable::Named(std::string_view className) {
    // Local to the function, so it exists whenever the first file registers, whatever the order of
    // static initialisation. A map also keeps its elements in place, so references and `_base`
    // pointers stay valid as tables are added.
    static std::map<std::string, NativeTable, std::less<>> tables;
    const auto found = tables.find(className);
    if (found != tables.end()) return found->second;
    NativeTable& table = tables[std::string(className)];
    // The base is `NativeComponent` directly, even if other classes lie between, so their entries
    // aren't found through a derived class. `NativeComponent` itself gets no base, which ends both
    // this recursion and the lookups.
    if (className != TypeName<NativeComponent>()) table._base = &Of<NativeComponent>();
    return table;
}

// An entry of the class hides one of the same name in the base. Null means that neither table has
// it.
const NativeTable::Field* NativeTable::FindField(std::string_view name) const {
    const auto found = _fields.find(name);
    if (found != _fields.end()) return &found->second;
    return _base ? _base->FindField(name) : nullptr;
}

// Works like `FindField`. The pointer stays valid, as entries are never removed, but registering
// the name again replaces the function behind it.
const NativeTable::Call* NativeTable::FindFunction(std::string_view name) const {
    const auto found = _functions.find(name);
    if (found != _functions.end()) return &found->second;
    return _base ? _base->FindFunction(name) : nullptr;
}
