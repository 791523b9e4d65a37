#pragma once

/// The red points that say where something new waits. There are none yet.
namespace RedPointManager {

inline void Reset() {}
/// Which points make which others shine.
inline void InitRedPointLink() {}

}  // namespace RedPointManager

enum class SystemID { CaravanData };

/// Points that stand for no button: a change of one makes a feature ask the server.
namespace RedPointSystem {

inline void SetStatusForCall(SystemID /*id*/, int /*status*/) {}

}  // namespace RedPointSystem
