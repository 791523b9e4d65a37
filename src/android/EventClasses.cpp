#include <algorithm>

#include "android/Classes.h"
#include "engine/system/Files.h"

namespace Java {
namespace {

/// The file of a stream. Its name comes from a configuration and must not choose the folder.
std::string StreamFile(const Object& self, const char* folder) {
    std::string name = At(self->fields, 3).Text();
    std::replace(name.begin(), name.end(), '/', '_');
    return At(self->fields, 4).Text() + "/" + folder + "/" + name + ".log";
}

Value Write(const Object& self, const Arguments& arguments) {
    Files::Append(StreamFile(self, "KinesisRecorder"), At(arguments, 0).Text());
    return {};
}

/// "Uploads": what was recorded replaces what was sent before.
Value Flush(const Object& self, const Arguments&) {
    const std::string recorded = StreamFile(self, "KinesisRecorder");
    if (const auto events = Files::Read(recorded)) {
        Files::Replace(StreamFile(self, "sent"), *events);
        Files::Delete(recorded);
    }
    return {};
}

Value Purge(const Object& self, const Arguments&) {
    Files::Delete(StreamFile(self, "KinesisRecorder"));
    return {};
}

}  // namespace

/// The event stream. Made from key id, secret, region, stream name and cache folder; the first three are for
/// the real service and go nowhere.
std::vector<Class> EventClasses() {
    return {{"com.jux.sdk.kestrel.AWSKinesisWrapper",
             {{"write", Write}, {"flush", Flush}, {"purgeBuffer", Purge}}}};
}

}  // namespace Java
