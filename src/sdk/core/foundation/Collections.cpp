/*
 * Reads JSON members and elements so that a failure doesn't reach the caller: the getters catch
 * what access or conversion throws, log it and return a neutral value. Both array getters share
 * one template and hand it the conversion for a single element.
 */
#include "sdk/core/foundation/Collections.h"

#include <limits>
#include <stdexcept>

#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

int ToInt(const Json& value) {
    const std::int64_t number = JsonInt(value);
    // A number that doesn't survive the cast is refused: 2147483648 would turn into -2147483648.
    // The getters catch this exception.
    if (number != static_cast<int>(number)) throw std::out_of_range("a number is too large");
    return static_cast<int>(number);
}

template <class T>
std::optional<std::vector<T>> GetArray(const Json& object, std::string_view name, T (*convert)(const Json&)) {
    std::optional<std::vector<T>> array;
    try {
        const auto& elements = object.at(std::string(name)).get_ref<const Json::array_t&>();
        if (elements.empty()) return array;
        // The full size is set before converting, so a failure keeps what was read: 1, 3000000000,
        // 3 gives 1, 0, 0.
        array.emplace(elements.size());
        for (std::size_t place = 0; place < elements.size(); ++place)
            (*array)[place] = convert(elements[place]);
    } catch (const std::exception& error) {
        UniformLogger::Exception("JObjectExtend", "", error);
    }
    return array;
}

}  // namespace

std::string JObjectExtend::ToSimpleString(const Json& value) {
    // Invalid UTF-8 is replaced, where the default handler would throw.
    std::string text = value.dump(-1, ' ', false, Json::error_handler_t::replace);
    std::erase(text, ' ');
    return text;
}

bool JObjectExtend::IsNull(const Json& object, std::string_view name) {
    return !object.contains(name);
}

int JObjectExtend::GetInt(const Json& object, std::string_view name) {
    try {
        return ToInt(object.at(std::string(name)));
    } catch (const std::exception& error) {
        UniformLogger::Exception("JObjectExtend", "", error);
        return 0;
    }
}

std::optional<std::vector<std::string>> JObjectExtend::GetStringArray(const Json& object,
                                                                      std::string_view name) {
    return GetArray(object, name, JsonText);
}

std::optional<std::vector<int>> JObjectExtend::GetIntArray(const Json& object, std::string_view name) {
    return GetArray(object, name, ToInt);
}

std::string JArrayExtend::GetString(const Json& array, int index) {
    try {
        // A negative index turns into a huge unsigned one, which `at` refuses like one past the
        // end.
        return JsonText(array.at(static_cast<std::size_t>(index)));
    } catch (const std::exception& error) {
        UniformLogger::Exception("JArrayExtend", "", error);
        return {};
    }
}

}  // namespace JUX
