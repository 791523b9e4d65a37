/*
 * Reads addresses with curl's URL parser and judges where a link or redirect leads. Where two
 * addresses meet, the second is resolved against the first before its parts are compared or given
 * back. One that can't be parsed has empty parts, which each of the functions below answers with
 * false or an empty string.
 */
#include "engine/web/Address.h"

#include <memory>

#include <arpa/inet.h>
#include <curl/curl.h>

#include "engine/web/Web.h"

namespace {

/// An address in its parts, read as it will be when it is asked.
class Address {
public:
    explicit Address(const std::string& text) { Follow(text); }

    /// On to another one, which may leave out what stays the same.
    void Follow(const std::string& text) {
        constexpr unsigned flags = CURLU_DEFAULT_SCHEME | CURLU_URLENCODE | CURLU_ALLOW_SPACE;
        // curl resolves a relative text against the URL that the handle already holds, so the same
        // handle has to serve both calls.
        _isValid = curl_url_set(_url.get(), CURLUPART_URL, text.c_str(), flags) == CURLUE_OK;
    }

    std::string Whole() const { return Part(CURLUPART_URL); }
    std::string Scheme() const { return Part(CURLUPART_SCHEME); }
    std::string Host() const { return Part(CURLUPART_HOST); }
    bool IsEncrypted() const { return Scheme() == "https"; }

private:
    std::string Part(CURLUPart part) const {
        char* found = nullptr;
        if (!_isValid || curl_url_get(_url.get(), part, &found, 0) != CURLUE_OK) return {};
        // curl allocates the text, and it has to go back through curl_free.
        const std::unique_ptr<char, decltype(&curl_free)> text(found, curl_free);
        return text.get();
    }

    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> _url{curl_url(), curl_url_cleanup};
    bool _isValid = false;
};

bool IsThisDevice(const std::string& host) {
    in_addr number{};
    // In host byte order the top 8 bits are the first number of the IPv4 address; all that begin
    // with 127 are loopback.
    if (inet_pton(AF_INET, host.c_str(), &number) == 1) return ntohl(number.s_addr) >> 24 == 127;
    return host == "localhost" || host == "[::1]";
}

}  // namespace

bool StaysWithHost(const std::string& from, const std::string& to) {
    Address address(from);
    // Both are read before Follow replaces the address.
    const std::string host = address.Host();
    const bool wasEncrypted = address.IsEncrypted();
    address.Follow(to);
    // Host names are compared without regard to case. A step from http to https passes, one from
    // https to http doesn't.
    return !host.empty() && curl_strequal(host.c_str(), address.Host().c_str()) &&
           (address.IsEncrypted() || !wasEncrypted);
}

bool Web::IsPrivate(const std::string& address) {
    const Address read(address);
    return read.IsEncrypted() || IsThisDevice(read.Host());
}

std::string Web::Follow(const std::string& page, const std::string& link) {
    // A scheme can only stand before the first of these signs; the colon in "a/b:c" belongs to the
    // path.
    const std::string head = link.substr(0, link.find_first_of("/?#"));
    const bool isOther = head.find(':') != head.npos && head != "http:" && head != "https:";  // "mailto:anna"
    if (link.empty() || isOther) return {};
    Address address(page);
    address.Follow(link);
    const std::string scheme = address.Scheme();
    return scheme == "https" || scheme == "http" ? address.Whole() : "";
}
