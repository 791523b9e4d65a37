/*
 * Holds an exclusive lock on a file in the data folder for as long as its descriptor stays open.
 */
#include "engine/system/DataLock.h"

#include <cerrno>
#include <stdexcept>
#include <system_error>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/system/Paths.h"

DataLock::DataLock() {
    const auto path = Paths::Data() / "lock";
    _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (_file < 0) throw std::system_error(errno, std::generic_category(), path.string());
    // Folders that know no locks, such as some of a network, are used without.
    if (flock(_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    // No destructor runs for an object whose constructor throws, so the descriptor must be closed
    // here.
    close(_file);
    throw std::runtime_error("another client is playing with " + Paths::Data().string() +
                             ": close it, or name another folder with --data");
}

DataLock::~DataLock() {
    close(_file);
}
