/*
 * Sends web requests and hands their answers to callbacks on the frame thread. Send files the
 * callback under a new number and starts the transfer; Finish, on the worker's thread, posts
 * Deliver, which looks that number up again. The map has no lock, so only Finish may run
 * elsewhere.
 */
#include "engine/web/Web.h"

#include <algorithm>
#include <map>
#include <memory>

#include <strings.h>

#include "engine/core/time/Arrivals.h"
#include "engine/core/time/Clock.h"
#include "engine/web/Transfer.h"

const std::string* WebAnswer::Header(std::string_view name) const {
    const auto found = std::find_if(headers.begin(), headers.end(), [&](const auto& header) {
        // Sizes come first, since strncasecmp alone would let "Content" match "Content-Type".
        return header.first.size() == name.size() &&
               strncasecmp(header.first.data(), name.data(), name.size()) == 0;
    });
    return found == headers.end() ? nullptr : &found->second;
}

namespace Web {
namespace {

struct Waiting {
    WebCallback answered;
    int frame = 0;  // in which it was asked
};

// Callbacks stay here, on the frame thread; the transfer knows only its number.
std::map<Number, Waiting> waiting;
Number lastNumber = 0;

void Deliver(Number number, const std::shared_ptr<const WebAnswer>& answer) {
    const auto found = waiting.find(number);
    if (found == waiting.end()) return;  // aborted
    // Asked in this very frame: posted again until the frame number differs.
    if (found->second.frame == Clock::Frame()) return Arrivals::Post([=] { Deliver(number, answer); });
    // Taken out and erased before the call, so the callback may send or abort requests itself.
    const WebCallback answered = std::move(found->second.answered);
    waiting.erase(found);
    answered(*answer);
}

/// On any thread.
void Finish(Number number, WebAnswer answer) {
    // Shared, so that posting again doesn't copy the body.
    Arrivals::Post(
        [number, shared = std::make_shared<const WebAnswer>(std::move(answer))] { Deliver(number, shared); });
}

void DropOrphans() {
    std::erase_if(waiting, [](const auto& entry) {
        if (entry.second.answered) return false;
        Transfers::Drop(entry.first);
        return true;
    });
}

Number Send(Transfer transfer, WebCallback answered) {
    DropOrphans();
    // An empty callback would look like an orphan to DropOrphans and end the transfer.
    if (answered == WebCallback()) answered = +[](const WebAnswer&) {};  // sent although nobody listens
    transfer.number = ++lastNumber;
    transfer.finish = Finish;
    waiting[lastNumber] = {std::move(answered), Clock::Frame()};
    Transfers::Begin(std::move(transfer));
    return lastNumber;
}

}  // namespace

Number Get(WebRequest request, WebCallback answered) {
    return Send({.request = std::move(request)}, std::move(answered));
}

Number Post(WebRequest request, std::string form, WebCallback answered) {
    return Send({.request = std::move(request), .form = std::move(form)}, std::move(answered));
}

void Abort(Number request) {
    if (!waiting.contains(request)) return;
    Transfers::Drop(request);
    // If an answer is already posted, whichever is delivered first erases the entry and the other
    // finds nothing.
    Finish(request, {.networkFailed = true, .error = "aborted"});
}

bool IsBusy() {
    DropOrphans();
    return !waiting.empty();
}

}  // namespace Web
