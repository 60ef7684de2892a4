#include "platform/web/curl_web_client.h"

#include <curl/curl.h>

#include <algorithm>
#include <mutex>
#include <thread>

#include "platform/async/main_loop.h"

namespace platform {

namespace {

// One request with its answer, and all data to which libcurl refers meanwhile. While it exists, it counts as announced
// work of the main loop.
class Transfer {
 public:
  Transfer(WebRequest request, MainLoop::Work work) : _request(std::move(request)), _work(std::move(work)) {
    if (!_handle) throw Exception("libcurl cannot make a request");
    Set(CURLOPT_URL, _request.Url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_TIMEOUT_MS, std::max<long>(_request.Timeout.count(), 1));  // at least 1, because 0 would mean no limit
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    Set(CURLOPT_WRITEFUNCTION, &Receive);
    Set(CURLOPT_WRITEDATA, this);
    // No proxy for local addresses, because for a proxy they would mean another machine.
    if (_request.Url.starts_with("http://127.0.0.1:")) Set(CURLOPT_PROXY, "");
    SetMethod();
    SetHeaders();
  }
  Transfer(const Transfer&) = delete;
  ~Transfer() {
    curl_easy_cleanup(_handle);
    curl_slist_free_all(_headers);
  }

  CURL* Handle() const { return _handle; }
  MainLoop::Work& Work() { return _work; }

  WebResponse TakeResponse(CURLcode outcome) {
    WebResponse response;
    if (outcome != CURLE_OK) {
      response.Error = curl_easy_strerror(outcome);
      return response;
    }
    long status = 0;
    curl_easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &status);
    response.StatusCode = static_cast<int>(status);
    response.Body = std::move(_received);
    constexpr int lastAnswer = -1;
    for (curl_header* header = nullptr; (header = curl_easy_nextheader(_handle, CURLH_HEADER, lastAnswer, header));) {
      response.Headers.push_back({header->name, header->value});
    }
    return response;
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    if (const CURLcode error = curl_easy_setopt(_handle, option, value)) throw Exception(curl_easy_strerror(error));
  }

  void SetMethod() {
    if (_request.Method == HttpMethod::Get) return;
    if (_request.Method == HttpMethod::Head) return Set(CURLOPT_NOBODY, 1L);
    Set(CURLOPT_POSTFIELDS, _request.Body.data());
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_request.Body.size()));
    // Without this, a redirected request would lose its body.
    Set(CURLOPT_POSTREDIR, static_cast<long>(CURL_REDIR_POST_301 | CURL_REDIR_POST_302));
    if (_request.Method == HttpMethod::Put) Set(CURLOPT_CUSTOMREQUEST, "PUT");
  }

  void SetHeaders() {
    // These two headers are empty. Otherwise libcurl would mark every body as a form, and would ask the server before
    // sending a long one.
    _headers = curl_slist_append(curl_slist_append(nullptr, "Content-Type:"), "Expect:");
    for (const HttpHeader& header : _request.Headers) {
      _headers = curl_slist_append(_headers, (header.Name + ": " + header.Value).c_str());
    }
    Set(CURLOPT_HTTPHEADER, _headers);
  }

  static std::size_t Receive(char* bytes, std::size_t, std::size_t count, void* transfer) {
    std::string& received = static_cast<Transfer*>(transfer)->_received;
    if (received.size() + count > CurlWebClient::MaxBodySize) return 0;
    received.append(bytes, count);
    return count;
  }

  WebRequest _request;
  MainLoop::Work _work;
  CURL* _handle = curl_easy_init();
  curl_slist* _headers = nullptr;
  std::string _received;
};

CURLM* StartCurl() {
  static const CURLcode outcome = curl_global_init(CURL_GLOBAL_DEFAULT);
  CURLM* const multi = outcome == CURLE_OK ? curl_multi_init() : nullptr;
  if (!multi) throw Exception("libcurl cannot start");
  return multi;
}

}  // namespace

// The thread that communicates with servers. Other threads only add requests to its list.
class CurlWebClient::Network {
 public:
  explicit Network(CurlWebClient& client) : _client(client), _thread([this] { Work(); }) {}
  ~Network() {
    Order([this] { _isClosing = true; });
    _thread.join();
    while (!_transfers.empty()) Remove(_transfers.begin()->first);
    curl_multi_cleanup(_multi);
  }

  void Start(std::uint64_t number, std::shared_ptr<Transfer> transfer) {
    Order([this, number, transfer = std::move(transfer)] {
      _transfers[number] = transfer;
      if (curl_multi_add_handle(_multi, transfer->Handle()) != CURLM_OK) Finish(number, CURLE_FAILED_INIT);
    });
  }

  void Stop(std::uint64_t number) {
    Order([this, number] { Remove(number); });
  }

 private:
  void Order(std::function<void()> order) {
    const std::lock_guard lock(_mutex);
    _orders.push_back(std::move(order));
    curl_multi_wakeup(_multi);
  }

  std::vector<std::function<void()>> TakeOrders() {
    const std::lock_guard lock(_mutex);
    return std::exchange(_orders, {});
  }

  void Work() {
    constexpr int longestSleepMs = 60'000;
    while (!_isClosing) {
      curl_multi_poll(_multi, nullptr, 0, longestSleepMs, nullptr);
      for (const std::function<void()>& order : TakeOrders()) order();
      int count = 0;
      curl_multi_perform(_multi, &count);
      while (const CURLMsg* const ended = curl_multi_info_read(_multi, &count)) {
        const auto hasEnded = [ended](const auto& entry) { return entry.second->Handle() == ended->easy_handle; };
        Finish(std::ranges::find_if(_transfers, hasEnded)->first, ended->data.result);
      }
    }
  }

  void Finish(std::uint64_t number, CURLcode outcome) {
    Transfer& transfer = *_transfers.at(number);
    transfer.Work().Finish([&client = _client, closing = _client._closing.Token(), number,
                            response = transfer.TakeResponse(outcome)]() mutable {
      if (!closing.IsCancelled()) client.Answer(number, std::move(response));
    });
    Remove(number);
  }

  void Remove(std::uint64_t number) {
    if (const auto entry = _transfers.extract(number)) curl_multi_remove_handle(_multi, entry.mapped()->Handle());
  }

  CurlWebClient& _client;
  CURLM* const _multi = StartCurl();
  std::mutex _mutex;
  std::vector<std::function<void()>> _orders;
  std::map<std::uint64_t, std::shared_ptr<Transfer>> _transfers;
  bool _isClosing = false;
  std::thread _thread;
};

CurlWebClient::CurlWebClient(MainLoop& loop) : _loop(loop) {}

// Waiting coroutines continue during this call, and may send new requests.
CurlWebClient::~CurlWebClient() {
  _closing.Cancel();
  _network.reset();
  while (!_waiters.empty()) _waiters.extract(_waiters.begin());
}

Task<WebResponse> CurlWebClient::Send(WebRequest request, CancellationToken token) {
  if (!_loop.IsOnLoop()) throw Exception("Only the main loop's thread can send a request");
  // Returns a cancelled task.
  if (token.IsCancelled() || _closing.IsCancelled()) return TaskSource<WebResponse>().Task();
  if (!_network) _network = std::make_unique<Network>(*this);

  const std::uint64_t number = _nextNumber++;
  _network->Start(number, std::make_shared<Transfer>(std::move(request), _loop.BeginWork()));
  Waiter& waiter = _waiters[number];
  Task<WebResponse> task = waiter.Source.Task();
  CancellationRegistration cancellation = token.OnCancelled([this, number] { Abandon(number); });
  if (!task.IsCompleted()) waiter.Cancellation = std::move(cancellation);
  return task;
}

void CurlWebClient::PostToLoop(std::function<void()> function) {
  _loop.Post([closing = _closing.Token(), function = std::move(function)] {
    if (!closing.IsCancelled()) function();
  });
}

void CurlWebClient::Answer(std::uint64_t number, WebResponse response) {
  if (const auto entry = _waiters.extract(number)) entry.mapped().Source.Complete(std::move(response));
}

void CurlWebClient::Abandon(std::uint64_t number) {
  if (!_loop.IsOnLoop()) return PostToLoop([this, number] { Abandon(number); });
  if (_network) _network->Stop(number);
  _waiters.extract(number);  // destroying the task's source cancels the task
}

}  // namespace platform
