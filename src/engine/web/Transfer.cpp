/*
 * Runs all transfers on one thread with curl's multi interface. Begin and Drop only put orders
 * into lists under a mutex and wake that thread, which takes them over, drives curl and hands each
 * answer to the transfer's finish. So finish is called on the worker's thread, not on the one that
 * called Begin. A Running is created, used and destroyed there too, and holds the memory that curl
 * points into.
 */
#include "engine/web/Transfer.h"

#include <algorithm>
#include <map>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <utility>
#include <vector>

#include <curl/curl.h>

#include "engine/web/Address.h"

namespace {

/// Keeps what curl reads and writes while a transfer runs. Lives on the worker's thread.
class Running {
public:
    // When SetUp throws, the destructor doesn't run, so the handle is added only once nothing can
    // fail before it.
    Running(Transfer transfer, CURLM* all) : _transfer(std::move(transfer)), _all(all) {
        SetUp();
        curl_multi_add_handle(_all, _curl.get());
    }
    // The handle has to leave the multi handle before it is cleaned up, which happens right after
    // this body when the members go.
    ~Running() { curl_multi_remove_handle(_all, _curl.get()); }
    // curl holds pointers to this object and its answer, so it must stay where it is.
    Running(const Running&) = delete;

    std::uint64_t Number() const { return _transfer.number; }

    void Finish(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(_curl.get(), CURLINFO_RESPONSE_CODE, &status);
        _answer.status = static_cast<int>(status);
        if (result != CURLE_OK) {
            _answer.networkFailed = true;
            // Both callbacks stop a transfer by giving back a wrong length, which curl reports as
            // a write error either way. So _isLedAway is asked first.
            _answer.error = _isLedAway                    ? "a redirect leads to another host"
                            : result == CURLE_WRITE_ERROR ? "the answer is too long"
                                                          : curl_easy_strerror(result);
            // A part of a body isn't passed on as an answer.
            _answer.body.clear();
        } else if (_answer.StatusFailed()) {
            _answer.error = "status " + std::to_string(status);
        }
        _transfer.finish(_transfer.number, std::move(_answer));
    }

private:
    // curl_easy_setopt is variadic and converts nothing, so numbers must come in as the type that
    // the option expects, hence 1L and the casts.
    template <class Value>
    void Set(CURLoption option, Value value) {
        if (curl_easy_setopt(_curl.get(), option, value) != CURLE_OK)
            throw std::runtime_error("the request can't be set up");
    }

    void SetUp() {
        const WebRequest& request = _transfer.request;
        // Worker::End gets from the easy handle back to this object through it.
        Set(CURLOPT_PRIVATE, this);
        // Keeps curl from using signals for timeouts, which don't go well with several threads.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_URL, request.address.c_str());
        Set(CURLOPT_DEFAULT_PROTOCOL, "https");
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 20L);
        // In seconds. Negative values become 0, which means no limit to curl.
        Set(CURLOPT_TIMEOUT, static_cast<long>(std::max(request.timeout, 0)));
        if (request.address.starts_with("http://127.0.0.1")) Set(CURLOPT_PROXY, "");  // our own services
        if (_transfer.form) {
            // The length is given since curl would otherwise stop at a zero byte. curl doesn't
            // copy the form, so it stays in _transfer.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_transfer.form->size()));
            Set(CURLOPT_POSTFIELDS, _transfer.form->c_str());
        }
        for (const auto& [name, value] : request.headers)
            AddHeader(name, value);
        if (_transfer.form) AddLine("Expect:");  // a long form goes out at once
        Set(CURLOPT_HTTPHEADER, _lines.get());
        Set(CURLOPT_HEADERFUNCTION, TakeHeader);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_WRITEFUNCTION, TakeBody);
        Set(CURLOPT_WRITEDATA, &_answer);
    }

    // Throws when a header can't be sent; TakeOrders turns that into a failed answer.
    void AddHeader(const std::string& name, const std::string& value) {
        // A line break would let a value add headers of its own.
        if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos || name.empty())
            throw std::runtime_error("a header can't be sent as it is");
        AddLine(value.empty() ? name + ";" : name + ": " + value);  // the form for an empty header
    }

    void AddLine(const std::string& line) {
        curl_slist* lines = curl_slist_append(_lines.get(), line.c_str());
        // Appending gives back the head of the list, which is new only for the first line. A reset
        // to the same pointer would free the list while it is in use.
        if (!_lines) _lines.reset(lines);
    }

    /// Gives back another length to end the transfer.
    static std::size_t TakeHeader(const char* text, std::size_t, std::size_t length, void* target) {
        auto& self = *static_cast<Running*>(target);
        auto& headers = self._answer.headers;
        std::string_view line(text, length);
        if (line.starts_with("HTTP/")) headers.clear();  // what came before was a redirect
        const std::size_t colon = line.find(':');
        if (line.starts_with("HTTP/") || colon == line.npos) return length;
        std::string_view value = line.substr(colon + 1);
        // For a value of blanks alone both searches find nothing: the prefix is then the whole
        // value, and npos + 1 wraps to 0, which leaves it empty.
        value.remove_prefix(std::min(value.find_first_not_of(" \t\r\n"), value.size()));
        value = value.substr(0, value.find_last_not_of(" \t\r\n") + 1);
        headers.emplace_back(line.substr(0, colon), value);
        // Asked while the headers come in, so that a secret request ends before curl follows the
        // redirect.
        self._isLedAway = self._transfer.request.isSecret && self.LeadsAway();
        return self._isLedAway ? 0 : length;
    }

    bool LeadsAway() const {
        const std::string* target = _answer.Header("Location");
        long status = 0;
        const char* here = nullptr;
        curl_easy_getinfo(_curl.get(), CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(_curl.get(), CURLINFO_EFFECTIVE_URL, &here);
        // Without a known current address, a redirect counts as leading away.
        return target && status / 100 == 3 && !(here && StaysWithHost(here, *target));
    }

    static std::size_t TakeBody(const char* bytes, std::size_t, std::size_t length, void* target) {
        std::string& body = static_cast<WebAnswer*>(target)->body;
        // Checked before appending, so the body never grows past the limit. Returning 0 for a
        // piece that holds bytes ends the transfer.
        if (body.size() + length > WebAnswer::longest) return 0;
        body.append(bytes, length);
        return length;
    }

    Transfer _transfer;
    WebAnswer _answer;
    bool _isLedAway = false;
    CURLM* _all;
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> _lines{nullptr, curl_slist_free_all};
    // Declared last and so destroyed first, while the form, the header lines and the answer it
    // points to still exist.
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> _curl{curl_easy_init(), curl_easy_cleanup};
};

// While the thread runs, the other threads touch the multi handle only to wake it, the one call
// that curl allows from outside.
class Worker {
public:
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _curl = curl_multi_init();
        // Started last, as Run uses the multi handle at once.
        _thread = std::thread(&Worker::Run, this);
    }

    ~Worker() {
        Tell([&] { _ending = true; });
        _thread.join();
        curl_multi_cleanup(_curl);
    }

    void Begin(Transfer transfer) {
        Tell([&] { _begun.push_back(std::move(transfer)); });
    }

    void Drop(std::uint64_t number) {
        Tell([&] { _dropped.push_back(number); });
    }

private:
    template <class Change>
    void Tell(Change change) {
        {
            const std::lock_guard lock(_mutex);
            change();
        }
        // A wakeup that comes before the poll begins still ends that poll, so an order given just
        // after TakeOrders doesn't have to wait.
        curl_multi_wakeup(_curl);
    }

    void Run() {
        while (TakeOrders()) {
            int count = 0;
            curl_multi_perform(_curl, &count);
            // End destroys the easy handle and with it the message, so the handle and result are
            // passed by value.
            while (const CURLMsg* message = curl_multi_info_read(_curl, &count))
                if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
            // Waits for at most a minute, less when there is traffic, a wakeup or a timeout of
            // curl's own.
            curl_multi_poll(_curl, nullptr, 0, 60000, nullptr);
        }
        // What still runs at the end is given up without a call to finish.
        _running.clear();
    }

    /// False when the program ends.
    bool TakeOrders() {
        std::unique_lock lock(_mutex);
        const auto begun = std::exchange(_begun, {});
        const auto dropped = std::exchange(_dropped, {});
        if (_ending) return false;
        // finish may call Begin or Drop, which would lock the same mutex again.
        lock.unlock();
        for (const Transfer& transfer : begun) {
            try {
                // Running gets a copy, since the catch still needs the number and finish.
                _running[transfer.number] = std::make_unique<Running>(transfer, _curl);
            } catch (const std::exception& error) {
                transfer.finish(transfer.number, {.networkFailed = true, .error = error.what()});
            }
        }
        // After the new ones, so that a transfer begun and dropped in the same batch doesn't stay.
        // A number that has already ended is ignored.
        for (const std::uint64_t number : dropped)
            _running.erase(number);
        return true;
    }

    void End(CURL* curl, CURLcode result) {
        Running* running = nullptr;
        curl_easy_getinfo(curl, CURLINFO_PRIVATE, &running);
        const std::uint64_t number = running->Number();
        running->Finish(result);
        _running.erase(number);
    }

    CURLM* _curl = nullptr;
    std::mutex _mutex;  // guards what follows, up to the next blank line
    std::vector<Transfer> _begun;
    std::vector<std::uint64_t> _dropped;
    bool _ending = false;

    std::map<std::uint64_t, std::unique_ptr<Running>> _running;  // the worker's own
    std::thread _thread;
};

/// Ends with the program, before the libraries that it uses.
Worker& TheWorker() {
    static Worker worker;
    return worker;
}

}  // namespace

// Returns without waiting; a request that can't be set up is also reported through finish.
void Transfers::Begin(Transfer transfer) {
    TheWorker().Begin(std::move(transfer));
}

// Takes effect when the worker gets to it, so finish may still be called after this returns.
void Transfers::Drop(std::uint64_t number) {
    TheWorker().Drop(number);
}
