/*
 * Carries out HTTP requests with libcurl on a thread of its own, so that the main thread never
 * waits for the network. Send queues a Transfer under a lock and wakes the thread, which sets up a
 * curl handle for it and drives all handles together. libcurl fills the reply through the two Take
 * functions. Finish then notes the result, frees the handle and hands the Transfer back to the
 * main thread, where first the pledge ends and then the callback runs.
 */
#include "engine/net/http.h"

#include <curl/curl.h>

#include <atomic>
#include <mutex>
#include <regex>
#include <thread>

#include "engine/net/traffic.h"
#include "engine/object/game.h"
#include "engine/value/text.h"

namespace engine {

namespace {

// libcurl holds plain pointers into this, so it must stay at one address until its handle is
// cleaned up. That is why it lives on the heap, and the lists hold only pointers to it.
struct Transfer {
  HttpRequest request;
  Callback<const HttpReply&> callback;  // this and the pledge belong to the main thread
  Pledge pledge;
  // Shared with the caller's HttpCall, which may outlive the transfer.
  std::shared_ptr<HttpReply> reply = std::make_shared<HttpReply>();
  // libcurl does not copy the POST data, so it has to be kept here until the transfer is over.
  std::string form;
  curl_slist* headers = nullptr;
  CURL* easy = nullptr;
  bool tooLarge = false;
  char error[CURL_ERROR_SIZE] = {};
};

// Called for each piece of the body as it arrives. The limit is checked before appending, so the
// body never grows beyond it: with 90 of 100 bytes taken, a piece of 10 still fits and one of 11
// does not. Returning fewer bytes than given makes libcurl fail the transfer, and tooLarge tells
// Finish why.
size_t TakeBody(char* bytes, size_t, size_t count, void* to) {
  Transfer& transfer = *static_cast<Transfer*>(to);
  if (static_cast<int64_t>(transfer.reply->body.size() + count) > transfer.request.sizeLimit) {
    transfer.tooLarge = true;
    return 0;  // ends the transfer
  }
  transfer.reply->body.append(bytes, count);
  return count;
}

// libcurl calls this once for each header line, the status line included. The split is at the
// first colon, so a value may contain more of them. The blank line that closes the headers has no
// colon and is skipped.
size_t TakeHeader(char* bytes, size_t, size_t count, void* to) {
  Transfer& transfer = *static_cast<Transfer*>(to);
  const std::string_view line = Trim({bytes, count});
  const size_t colon = line.find(':');
  if (line.starts_with("HTTP/")) {
    transfer.reply->headers.Clear();  // the ones before belonged to a redirection
  } else if (colon != line.npos) {
    transfer.reply->headers[Lower(line.substr(0, colon))] = Trim(line.substr(colon + 1));
  }
  return count;
}

void Prepare(Transfer& transfer) {
  const HttpRequest& request = transfer.request;
  CURL* easy = transfer.easy = curl_easy_init();
  // Lets Run find the Transfer again when libcurl reports only the handle.
  curl_easy_setopt(easy, CURLOPT_PRIVATE, &transfer);
  curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer.error);
  curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
  // libcurl may know further schemes, such as file, which a URL must not reach.
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
  if (IsOnThisMachine(request.url)) curl_easy_setopt(easy, CURLOPT_PROXY, "");  // no proxy leads there
  // A form may hold a token or a password, which is for this address only.
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, request.form.Empty() ? 1L : 0L);
  curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 5L);
  // Without this libcurl may use signals for time-outs, which does not go with several threads.
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  // From seconds to milliseconds: 4 becomes 4000, and 0 stays 0, which libcurl takes as no limit.
  curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, std::lround(request.timeLimit * 1000));
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &TakeBody);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
  curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &TakeHeader);
  curl_easy_setopt(easy, CURLOPT_HEADERDATA, &transfer);
  for (const auto& [name, value] : request.headers) {
    transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
  }
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
  if (request.form.Empty()) return;
  for (const auto& [name, value] : request.form) {
    if (!transfer.form.empty()) transfer.form += '&';
    transfer.form += UrlEscape(name) + "=" + UrlEscape(value);
  }
  // Pairs are joined as a=1&b=2. Setting the fields is also what turns the request into a POST.
  curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE, static_cast<long>(transfer.form.size()));
  curl_easy_setopt(easy, CURLOPT_POSTFIELDS, transfer.form.c_str());
}

}  // namespace

// One thread runs all transfers at once.
class HttpClient : public Service<HttpClient> {
 public:
  HttpClient() : multi(curl_multi_init()), thread([this] { Run(); }) {}
  ~HttpClient() override {
    // Set before the wake-up, or the thread could look at the old value and go back to sleep. The
    // handle is cleaned up only after the join, since the thread still uses it while finishing.
    ending = true;
    curl_multi_wakeup(multi);
    thread.join();
    curl_multi_cleanup(multi);
  }

  HttpCall Send(HttpRequest request, Callback<const HttpReply&> callback) {
    auto transfer = std::make_unique<Transfer>();
    transfer->request = std::move(request);
    transfer->callback = std::move(callback);
    HttpCall call;
    // Outcome and reply are fetched before the Transfer goes into the queue, because from then on
    // it belongs to the thread.
    call.done = transfer->pledge.Get();
    call.reply = transfer->reply;
    {
      const std::lock_guard guard(lock);
      asked.push_back(std::move(transfer));
    }
    curl_multi_wakeup(multi);
    return call;
  }

 private:
  void BeginAsked() {
    std::vector<std::unique_ptr<Transfer>> now;
    {
      const std::lock_guard guard(lock);
      // Swapping keeps the lock short: the handles are prepared after it is released, so Send does
      // not wait for that.
      now.swap(asked);
    }
    for (std::unique_ptr<Transfer>& transfer : now) {
      Prepare(*transfer);
      curl_multi_add_handle(multi, transfer->easy);
      running.push_back(std::move(transfer));
    }
  }

  // Must be given a transfer that is in `running`; the result of the search is used unchecked.
  void Finish(const Transfer* ended, CURLcode result) {
    const auto at =
        std::find_if(running.begin(), running.end(), [&](const auto& one) { return one.get() == ended; });
    std::shared_ptr<Transfer> transfer = std::move(*at);
    running.erase(at);
    HttpReply& reply = *transfer->reply;
    long code = 0;
    curl_easy_getinfo(transfer->easy, CURLINFO_RESPONSE_CODE, &code);
    reply.code = static_cast<int>(code);
    // Asked first, since the stop in TakeBody also arrives as a libcurl error, with a less helpful
    // text.
    if (transfer->tooLarge) {
      reply.error = "the answer is larger than allowed";
    } else if (result != CURLE_OK) {
      reply.error = transfer->error[0] ? transfer->error : curl_easy_strerror(result);
    }
    // The order matters to libcurl: out of the multi handle, then cleaned up, and only then may
    // the header list go.
    curl_multi_remove_handle(multi, transfer->easy);
    curl_easy_cleanup(transfer->easy);
    curl_slist_free_all(transfer->headers);
    game.HandOver([transfer = std::move(transfer)] {  // moved, so that it ends on the main thread
      Traffic::Answered();
      transfer->pledge.End(transfer->reply->Ok());
      transfer->callback(*transfer->reply);
    });
  }

  // Transfers still running when the client ends are finished as aborted, so their pledges and
  // callbacks are handed over too.
  void Run() {
    while (!ending) {
      BeginAsked();
      int left = 0;
      curl_multi_perform(multi, &left);
      while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // The result is read before the call, because Finish removes the handle and the message
        // does not survive that.
        Finish(transfer, message->data.result);
      }
      // Sleeps until a socket stirs, a wake-up comes or a second has passed.
      curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
    }
    while (!running.empty()) Finish(running.back().get(), CURLE_ABORTED_BY_CALLBACK);
  }

  Game& game = App();
  CURLM* multi;
  std::vector<std::unique_ptr<Transfer>> running;
  std::atomic<bool> ending = false;
  std::mutex lock;
  std::vector<std::unique_ptr<Transfer>> asked;
  // Declared last, so that everything Run uses exists before the thread starts.
  std::thread thread;
};

bool IsOnThisMachine(const std::string& url) {
  static const std::regex local(R"(https?://(127\.0\.0\.1|localhost|\[::1\])(:\d{1,5})?(/|$))",
                                std::regex::icase);
  // The match has to begin at the start of the URL, and after the host and port must come a slash
  // or the end. A longer host name that merely begins with localhost does not pass.
  return std::regex_search(url, local, std::regex_constants::match_continuous);
}

HttpCall Send(HttpRequest request, Callback<const HttpReply&> callback) {
  // The client and its thread start with the first request. Nothing here is locked, so call it on
  // the main thread.
  if (!HttpClient::Exists()) App().Add<HttpClient>();
  Traffic::Asked();
  return HttpClient::Get().Send(std::move(request), std::move(callback));
}

}  // namespace engine
