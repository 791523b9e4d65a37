/*
 * Copies texts to and from the library, leaving outgoing copies to the native manager.
 */
#include "native/Views.h"

#include <cstring>

#include <unicode/ustring.h>

#include "native/NativeManager.h"

NString NString::CreateNString(std::string_view text) {
    // A view needn't end in a zero byte; strndup adds it.
    return {NativeManager::KeepForLibrary(strndup(text.data(), text.size()))};
}

std::string NString::_String() const {
    if (!_ptr) return "";
    const auto length = static_cast<std::int32_t>(std::strlen(_ptr));
    UErrorCode error = U_ZERO_ERROR;
    // Without a destination ICU reports an overflow even for good text, so only
    // U_INVALID_CHAR_FOUND counts as broken.
    u_strFromUTF8(nullptr, 0, nullptr, _ptr, length, &error);  // only counts, and finds broken text
    return error == U_INVALID_CHAR_FOUND ? "" : std::string(_ptr, static_cast<std::size_t>(length));
}
