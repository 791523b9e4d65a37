#pragma once

#include <string>

/// A shared library, open for as long as this lives.
class Library {
public:
    /// By path, or by its plain name ("ivra"): then it is looked for beside the program and where the system
    /// keeps libraries. Throws `std::runtime_error` with the reason when it can't be opened.
    explicit Library(const std::string& nameOrPath);
    Library(const Library&) = delete;
    Library& operator=(const Library&) = delete;
    ~Library();

    /// The function of this name: `library.Find<int(const char*)>("Ivra_Start")`. Throws `std::runtime_error`
    /// when the library has none.
    template <class Function>
    Function* Find(const char* name) const {
        return reinterpret_cast<Function*>(FindAddress(name));
    }

private:
    void* FindAddress(const char* name) const;

    std::string _file;
    void* _handle = nullptr;
};
