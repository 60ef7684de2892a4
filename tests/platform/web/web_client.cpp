/*
 * Runs a real HTTP server on its own thread and sends it requests through the curl client, whose
 * answers arrive on the test's main loop. Fetch turns the loop until one answer is there; tests
 * that need several requests at once keep the tasks and turn the loop themselves. The server's
 * paths mirror a request, redirect it, or stay silent until the fixture ends. Two further tests
 * cover the escaping and resolving of URIs and the echo.
 */
#include <httplib.h>

#include <future>

#include "platform/async/main_loop.h"
#include "platform/async/time_limit.h"
#include "platform/web/curl_web_client.h"
#include "platform/web/echo.h"
#include "platform/web/uri.h"

namespace platform {

namespace {

using namespace std::chrono_literals;

class WebClient : public testing::Test {
 protected:
  WebClient() {
    const auto mirror = [](const httplib::Request& request, httplib::Response& response) {
      response.status = 201;
      response.set_header("Seen-Method", request.method);
      response.set_content(request.get_header_value("Content-Type") + "|" + request.body, "text/plain");
    };
    _server.Get("/mirror", mirror).Put("/mirror", mirror).Post("/mirror", mirror);
    _server.Get("/redirect",
                [](const auto& request, auto& response) { response.set_redirect(request.get_param_value("to")); });
    // Every silent handler blocks until the destructor sets the promise. The future is shared, so
    // several handlers can wait for it.
    _server.Get("/silent", [end = _end.get_future().share()](const auto&, auto&) { end.wait(); });
    // With one request per connection, no server thread is held by an idle connection.
    _server.set_keep_alive_max_count(1);
    // The system picks a free port, so test processes can run side by side. Binding comes before
    // the thread starts, because the URL needs the port.
    Url = "http://127.0.0.1:" + std::to_string(_server.bind_to_any_port("127.0.0.1"));
    _thread = std::thread([this] { _server.listen_after_bind(); });
    while (!_server.is_running()) std::this_thread::yield();
  }
  ~WebClient() override {
    // The promise is set first, because the server's thread can't be joined while a silent handler
    // still waits.
    _end.set_value();
    _server.stop();
    _thread.join();
  }

  WebResponse Fetch(WebRequest request) { return Loop.RunUntil(Web->Send(std::move(request))); }

  std::string Url;
  MainLoop Loop;
  // Declared after the loop it uses, so it is destroyed before it. Being optional, it can also be
  // ended in the middle of a test.
  std::optional<CurlWebClient> Web{Loop};

 private:
  httplib::Server _server;
  std::promise<void> _end;
  std::thread _thread;
};

TEST_F(WebClient, CarriesMethodHeadersAndBodyBothWays) {
  // The length is given because the bytes contain a zero, at which a conversion from the bare
  // literal would stop.
  const std::string bytes("a\0b", 3);
  // The same bytes are passed in each case, but GET sends no body and HEAD brings none back.
  const std::tuple<HttpMethod, std::string, std::string> cases[] = {{HttpMethod::Get, "GET", "x/y|"},
                                                                    {HttpMethod::Head, "HEAD", ""},
                                                                    {HttpMethod::Put, "PUT", "x/y|" + bytes},
                                                                    {HttpMethod::Post, "POST", "x/y|" + bytes}};
  for (const auto& [method, name, body] : cases) {
    const WebResponse response = Fetch({method, Url + "/mirror", {{"Content-Type", "x/y"}}, bytes});
    EXPECT_EQ(response.StatusCode, 201) << response.Error;
    EXPECT_EQ(response.Header("seen-method"), name);
    EXPECT_EQ(response.Body, body);
  }
}

TEST_F(WebClient, FollowsNothingButHttp) {
  EXPECT_EQ(Fetch({.Url = Url + "/redirect?to=/mirror"}).StatusCode, 201);
  for (const std::string& url : {std::string("file:///etc/passwd"), Url + "/redirect?to=file:///etc/passwd",
                                 Url + "/redirect?to=ftp://127.0.0.1:1/"}) {
    const WebResponse response = Fetch({.Url = url});
    // A status of 0 means that no HTTP answer came. The protocol is checked for the first address
    // and again for the target of a redirect.
    EXPECT_EQ(response.StatusCode, 0) << url;
    EXPECT_EQ(response.Error, "Unsupported protocol") << url;
  }
}

TEST_F(WebClient, SilenceEndsWithTheTimeOut) {
  const WebResponse response = Fetch({.Url = Url + "/silent", .Timeout = 1ms});
  EXPECT_EQ(response.StatusCode, 0);
  EXPECT_EQ(response.Error, "Timeout was reached");
}

TEST_F(WebClient, ARequestIsCancelledWithItsTokenOrItsClient) {
  const CancellationSource source;
  const Task<> first = Web->Send({.Url = Url + "/silent"}, source.Token());
  const Task<> second = Web->Send({.Url = Url + "/silent"});
  EXPECT_EQ(Fetch({.Url = Url + "/missing"}).StatusCode, 404);  // doesn't wait for the two silent ones
  EXPECT_EQ(Web->RequestsInFlight(), 2u);

  source.Cancel();
  EXPECT_TRUE(first.IsCancelled());
  // A token that is already cancelled yields a cancelled task at once, and the request isn't
  // counted among those in flight.
  EXPECT_TRUE(Web->Send({.Url = Url + "/mirror"}, source.Token()).IsCancelled());
  EXPECT_EQ(Web->RequestsInFlight(), 1u);
  Web.reset();
  EXPECT_TRUE(second.IsCancelled());
}

TEST_F(WebClient, ALoopThatAwaitsWorkHasAllAnswersInItsNextFrameInTheOrderAsked) {
  const CancellationSource source;
  const Task<> abandoned = Web->Send({.Url = Url + "/silent", .Timeout = 1h}, source.Token());
  std::vector<int> statuses;
  // The task and the notes are parameters, so the coroutine's frame keeps them until the answer
  // comes.
  const auto note = [](Task<WebResponse> answer, Ptr<std::vector<int>> notes) -> Task<> {
    notes->push_back((co_await answer).StatusCode);
  };
  note(Web->Send({.Url = Url + "/redirect?to=/mirror"}), statuses).Forget();
  note(Web->Send({.Url = "file:///refused/at/once"}), statuses).Forget();
  // If the cancelled request still counted as work, the loop could wait for its time-out of an
  // hour.
  source.Cancel();

  Loop.AwaitWorkInFlight();
  Loop.RunFrame(0ms);
  // The refusal needs no network, yet it is noted after the redirected request, which was asked
  // first.
  EXPECT_THAT(statuses, testing::ElementsAre(201, 0));
}

TEST(Uri, EscapesAndResolves) {
  EXPECT_EQ(EscapeUriData("{\"a\":é ~-}%"), "%7B%22a%22%3A%C3%A9%20~-%7D%25");
  // A plus stays a plus here, unlike in form data, where it stands for a space.
  EXPECT_EQ(UnescapeUriData("%7B%C3%A9+%25"), "{é+%");
  EXPECT_EQ(ResolveUri("http://host:81", "api/save"), "http://host:81/api/save");
  // The last segment b gives way to c, and %25 is neither decoded nor escaped a second time.
  EXPECT_EQ(ResolveUri("http://host/a/b", "c?d=%25"), "http://host/a/c?d=%25");
  EXPECT_EQ(ResolveUri("http://host/a/b", "/c/00:00"), "http://host/c/00:00");
  EXPECT_THROW(ResolveUri("host", "c"), Exception);
}

TEST(Echo, ThisMachineAnswersAndNobodyDoesNot) {
  MainLoop loop;
  const TimeLimit limit(loop, 10s);
  EXPECT_FALSE(loop.RunUntil(SendEcho(loop, "", limit.Token())));

  const int probe = socket(AF_INET, SOCK_DGRAM, IPPROTO_ICMP);
  const int allowed = probe >= 0 ? probe : socket(AF_INET, SOCK_RAW, IPPROTO_ICMP);
  // An ICMP socket may need privileges. If neither the datagram nor the raw kind can be opened,
  // the test is skipped and doesn't fail.
  if (allowed < 0) GTEST_SKIP() << "This system allows no echoes";
  close(allowed);
  EXPECT_TRUE(loop.RunUntil(SendEcho(loop, "127.0.0.1", limit.Token())));
}

}  // namespace

}  // namespace platform
