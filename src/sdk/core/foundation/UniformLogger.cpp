/*
 * Passes each log line of the SDK to a list of writers, the first of which hands it to the
 * device's log through Java. A call goes through the whole list on the caller's thread, and each
 * writer gets the line only if it says that it is loggable. Business flow lines get their type in
 * front and then take the same path. The list has no lock, so writers have to be added before
 * other threads log.
 */
#include "sdk/core/foundation/UniformLogger.h"

#include <algorithm>
#include <cstdlib>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include <cxxabi.h>

#include "android/Java.h"

namespace JUX {
namespace {

/// The device's own log.
namespace LogHelper {

void Print(const char* method, std::string_view module, std::string_view content) {
    constexpr std::string_view utils = "com.jux.util.LogUtils";
    // A local static, so `init` is called once, before the first line, even when several threads
    // log at the same time.
    static const Java::Value started = Java::Call(utils, "init");
    Java::Call(utils, method, module, content);
}
void Basic(std::string_view module, std::string_view content) {
    Print("i", module, content);
}
void Important(std::string_view module, std::string_view content) {
    Print("w", module, content);
}
void Crucial(std::string_view module, std::string_view content) {
    Print("e", module, content);
}

}  // namespace LogHelper

std::string KindOf(const std::exception* exception) {
    if (!exception) return {};
    // Dereferencing gives the actual type: an std::out_of_range caught as std::exception is still
    // named as what it is.
    const char* name = typeid(*exception).name();
    // The demangled name is allocated with malloc and needs `free`. When demangling fails it is
    // null, and the raw name is used.
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(name, nullptr, nullptr, nullptr), std::free);
    return readable ? readable.get() : name;
}

class PlatformWriter : public AbstractLogWriter {
public:
    bool IsLoggable() const override { return true; }
    void Write(Priority priority, std::string_view tag, std::string_view message,
               const std::exception* exception) override {
        switch (priority) {
            case Priority::Info:
                return LogHelper::Basic(tag, message);
            case Priority::Warn:
                return LogHelper::Important(tag, message);
            case Priority::Error:
            // Plain errors share this form but bring no exception, so their lines end in " : "
            // with nothing after it.
            case Priority::Exception:
                return LogHelper::Crucial(tag, std::string(message) + " : " + KindOf(exception));
        }
    }
};

struct UniformLoggerStub {
    void Append(std::shared_ptr<AbstractLogWriter> writer) {
        // Compares pointers: adding the same writer again would otherwise double its lines.
        if (std::find(logWriters.begin(), logWriters.end(), writer) == logWriters.end())
            logWriters.push_back(std::move(writer));
    }

    std::vector<std::shared_ptr<AbstractLogWriter>> logWriters{std::make_shared<PlatformWriter>()};
};

UniformLoggerStub& Stub() {
    // Never deleted, so objects that are destroyed at exit can still log.
    static auto& stub = *new UniformLoggerStub;
    return stub;
}

std::string PrintMeaasge(std::string_view businessType, std::string_view message) {
    return "(" + std::string(businessType) + ")" + std::string(message);
}

}  // namespace

void UniformLogger::Info(std::string_view tag, std::string_view message) {
    for (const auto& writer : Stub().logWriters)
        writer->Info(tag, message);
}
void UniformLogger::Warn(std::string_view tag, std::string_view message) {
    for (const auto& writer : Stub().logWriters)
        writer->Warn(tag, message);
}
void UniformLogger::Error(std::string_view tag, std::string_view message) {
    for (const auto& writer : Stub().logWriters)
        writer->Error(tag, message);
}
void UniformLogger::Exception(std::string_view tag, std::string_view message,
                              const std::exception& exception) {
    for (const auto& writer : Stub().logWriters)
        writer->Exception(tag, message, exception);
}

void UniformLogger::Append(std::shared_ptr<AbstractLogWriter> writer) {
    Stub().Append(std::move(writer));
}

void BusinessFlowLogHelper::Logi(std::string_view businessType, std::string_view message) {
    UniformLogger::Info("BusinessFlow", PrintMeaasge(businessType, message));
}
void BusinessFlowLogHelper::Logw(std::string_view businessType, std::string_view message) {
    UniformLogger::Warn("BusinessFlow", PrintMeaasge(businessType, message));
}

}  // namespace JUX
