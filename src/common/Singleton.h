#pragma once

/// Base of a service or data class that exists once: `class OrderService : public Singleton<OrderService>`.
template <class T>
class Singleton {
public:
    /// Made by the first call, then kept until the program ends.
    static T& Instance() {
        if (!_instance) {
            _instance = new T;
            _instance->Init();  // may ask for the instance already
        }
        return *_instance;
    }

    /// Runs once, right after the instance was made.
    virtual void Init() {}

    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

protected:
    Singleton() = default;
    virtual ~Singleton() = default;

private:
    static inline T* _instance = nullptr;
};
