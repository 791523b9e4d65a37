#pragma once

#include <exception>
#include <memory>
#include <string_view>

namespace JUX {

enum class Priority { Info, Warn, Error, Exception };

/// Takes the SDK's log lines.
class AbstractLogWriter {
public:
    virtual ~AbstractLogWriter() = default;
    /// Whether it takes lines now.
    virtual bool IsLoggable() const = 0;
    virtual void Write(Priority priority, std::string_view tag, std::string_view message,
                       const std::exception* exception) = 0;

    void Info(std::string_view tag, std::string_view message) { PrepareWrite(Priority::Info, tag, message); }
    void Warn(std::string_view tag, std::string_view message) { PrepareWrite(Priority::Warn, tag, message); }
    void Error(std::string_view tag, std::string_view message) {
        PrepareWrite(Priority::Error, tag, message);
    }
    void Exception(std::string_view tag, std::string_view message, const std::exception& exception) {
        PrepareWrite(Priority::Exception, tag, message, &exception);
    }
    void PrepareWrite(Priority priority, std::string_view tag, std::string_view message,
                      const std::exception* exception = nullptr) {
        if (IsLoggable()) Write(priority, tag, message, exception);
    }
};

/// The SDK's log, apart from the game's: lines go to the device's own log. A line names things and never
/// holds a key, token, device id, signature or header value. From any thread.
namespace UniformLogger {

void Info(std::string_view tag, std::string_view message);
void Warn(std::string_view tag, std::string_view message);
void Error(std::string_view tag, std::string_view message);
/// Logs what kind of exception it is. Its text stays out, since it may quote what was read.
void Exception(std::string_view tag, std::string_view message, const std::exception& exception);

/// One more writer beside the platform's, for good. Before other threads log.
void Append(std::shared_ptr<AbstractLogWriter> writer);

}  // namespace UniformLogger

/// Lines that tell how far a business flow has come: "(AppConfig)AppConfig Load Success".
namespace BusinessFlowLogHelper {
void Logi(std::string_view businessType, std::string_view message);
void Logw(std::string_view businessType, std::string_view message);
}  // namespace BusinessFlowLogHelper

}  // namespace JUX
