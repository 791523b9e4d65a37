#pragma once

#include <map>
#include <string>

namespace tables {

class Table;

/// Logs every key in these tables that names no row: a text, a thing, a scene that isn't there.
void CheckKeys(const std::map<std::string, const Table*, std::less<>>& tables);

}  // namespace tables
