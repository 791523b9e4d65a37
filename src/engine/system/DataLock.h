#pragma once

/// Keeps the data folder for this program while it lives: two clients would overwrite each other's files.
class DataLock {
public:
    /// Throws `std::runtime_error`, for the user to read, when another client has the folder.
    DataLock();
    DataLock(const DataLock&) = delete;
    ~DataLock();

private:
    int _file;
};
