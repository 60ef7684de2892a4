/*
 * Runs an HTTP server on this machine that answers the game's online requests and can be made to
 * fail in chosen ways. Route wraps all handlers but that of the pictures: it takes the lock, waits
 * while the condition is Late, and then has Deal answer or Misbehave spoil the answer. Deal turns
 * refusals into statuses and stores the state after each success. StandInServer itself only passes
 * its calls on to Service.
 */
#include "sandbox/server/stand_in_server.h"

#include <fmt/chrono.h>
#include <httplib.h>

#include <charconv>
#include <filesystem>

#include "engine/config/loading/content_folder.h"
#include "engine/meta/online/rest_client.h"
#include "platform/core/digest.h"
#include "platform/core/files.h"
#include "platform/web/uri.h"
#include "sandbox/server/accounts.h"
#include "sandbox/server/exchange.h"
#include "sandbox/server/profiles.h"
#include "sandbox/server/tournaments.h"

namespace sandbox {

namespace wire = engine::wire;
using engine::ToWireJson;
using httplib::Request;
using httplib::Response;
using platform::DateTime;
using platform::Guid;

namespace {

constexpr char JsonType[] = "application/json";
// A save is sent as a list of numbers, which needs four times as many bytes as the save itself.
constexpr std::size_t MaxRequestSize = 8 << 20;

// What outlasts a restart if there is a state file. The time from SetTime, the condition and the
// crash reports are not part of it.
struct ServerState {
  sandbox::Accounts Accounts;
  sandbox::Profiles Profiles;
  sandbox::Tournaments Tournaments;
  platform::TimeSpan TimeOffset;  // set by testers, for all players

  static void Describe(platform::Description<ServerState>& type) {
    type.Member<&ServerState::Accounts>("Accounts")
        .Member<&ServerState::Profiles>("Profiles")
        .Member<&ServerState::Tournaments>("Tournaments")
        .Member<&ServerState::TimeOffset>("TimeOffset");
  }
};

Guid UserOf(const Request& request) {
  const std::optional<Guid> user = Guid::Parse(request.get_header_value(engine::UserIdHeader));
  Require(user.has_value(), HttpStatus::Unauthorized, "The request names no player");
  return *user;
}

// Only for routes whose pattern captures the id as its first group, because matches[0] is the
// whole path.
Guid PlayerInPath(const Request& request) {
  const std::optional<Guid> player = Guid::Parse(request.matches[1].str());
  Require(player.has_value(), HttpStatus::BadRequest, "The path names no player");
  return *player;
}

// Limited to 16 bits, so that this number of hours cannot lead to an invalid date.
std::int16_t NumberIn(const Request& request, const char* parameter) {
  const std::string text = request.get_param_value(parameter);
  std::int16_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The second check refuses trailing characters, as in "12h". Empty text and numbers out of
  // range, such as 40000, already give an error.
  Require(error == std::errc() && end == text.data() + text.size(), HttpStatus::BadRequest, "A number is expected");
  return number;
}

std::string ContentBundle(const std::string& name) {
  const engine::ContentFiles files = engine::ReadContentFiles(platform::SourcePath(name));
  Require(files.Contains("game_config.json"), HttpStatus::NotFound, "There is no content called so");
  return ToWireJson(files);
}

}  // namespace

class StandInServer::Service {
 public:
  // Load comes first, since it throws if the file is damaged. Listen comes last, because from then
  // on other threads use the routes and the state.
  Service(std::string stateFile, Painter painter) : _stateFile(std::move(stateFile)) {
    Load();
    AddIdentityRoutes();
    AddProfileRoutes();
    AddTournamentRoutes();
    AddCrashReportRoutes();
    AddContentRoutes();
    if (painter) AddPictureRoute(std::move(painter));
    // The handler returns nothing, which Deal answers with 204.
    _http.Get("/generate_204", Route([](const Request&) {}));
    _http.Get("/loot-goblin", Route([](const Request&) {
                return platform::ReadFile(platform::SourcePath("sandbox/server/loot_goblin.json"));
              }));
    _http.Get("/api/dev-hacks/change-time", Route([this](const Request& request) {
                // Replaces the earlier offset instead of adding to it. Both parameters are
                // required and may be negative: -1 hours and 30 minutes give -30 minutes.
                _state.TimeOffset =
                    platform::TimeSpan::FromMinutes(NumberIn(request, "hours") * 60.0 + NumberIn(request, "minutes"));
                return ToWireJson(_state.TimeOffset);
              }));
    Listen();
  }
  ~Service() {
    // Must come before stop(): requests held back by Late would otherwise wait forever, and the
    // listener could not be joined.
    SetCondition(ServerCondition::Gone);
    _http.stop();
    _listener.join();
  }

  void SetTime(DateTime utc) {
    const std::lock_guard lock(_mutex);
    _time = utc;
  }

  void SetCondition(ServerCondition condition) {
    std::unique_lock lock(_mutex);
    _condition = condition;
    _changed.notify_all();
    // Returns only when the requests held back by Late have been dealt with under the new
    // condition. Each keeps the lock from its wake-up to its end, so this wait can't finish in the
    // middle of one. Setting Late itself doesn't wait.
    _changed.wait(lock, [this] { return _condition == ServerCondition::Late || _waitingRequests == 0; });
  }

  // Changes only the documents that routes return, not refusals, empty answers or pictures. An
  // empty function ends it. It is called with the lock held, so it must not call the server's own
  // methods.
  void TamperWithAnswers(std::function<std::string(std::string)> tamper) {
    const std::lock_guard lock(_mutex);
    _tamper = std::move(tamper);
  }

  ServerCondition Condition() {
    const std::lock_guard lock(_mutex);
    return _condition;
  }

  // Returns a copy, because further requests may add reports while the caller reads.
  std::vector<std::string> CrashReports() {
    const std::lock_guard lock(_mutex);
    return _crashReports;
  }

  // Set once in Listen, before the constructor returns, and so read without the lock.
  std::string Url;

 private:
  void AddIdentityRoutes() {
    using Urls = wire::IdentityUrls;
    const std::string root = "/";
    _http.Get(root + Urls::LoginPathV2, Route([this](const Request& request) {
                // httplib has already decoded the parameter once, so a literal percent sign must
                // arrive escaped twice, as "%2525".
                const std::string json = platform::UnescapeUriData(request.get_param_value("request"));
                return ToWireJson(_state.Accounts.Login(ReadRequest<wire::LoginV2Request>(json)));
              }));
    _http.Put(root + Urls::RegisterPathV2, Route([this](const Request& request) {
                return ToWireJson(_state.Accounts.Register(ReadRequest<wire::RegisterV2Request>(request.body)));
              }));
    _http.Put(root + Urls::UpdateSaveFilePath, Route([this](const Request& request) {
                const auto upload = ReadRequest<wire::UpdateSaveFileRequest>(request.body);
                _state.Accounts.UpdateSaveFile(upload);
                // Comes after the save is accepted: a refusal throws above, so no rewards are
                // looked for in a rejected save. A repeated upload does get here again.
                _state.Tournaments.FindRewardsIn(upload.SaveFile);
              }));
  }

  void AddProfileRoutes() {
    const std::string all = wire::PlayerProfilesPath;
    _http.Put(all, Route([this](const Request& request) {
                _state.Profiles.Create(ReadRequest<wire::CreatePlayerProfileRequest>(request.body));
              }));
    _http.Get(all + "/([^/]+)",
              Route([this](const Request& request) { return ToWireJson(_state.Profiles.Get(PlayerInPath(request))); }));
    _http.Put(all + "/([^/]+)", Route([this](const Request& request) {
                const Guid user = UserOf(request);
                // Everybody may read a profile, but only its owner may change it, so the id in the
                // header must equal that in the path.
                Require(user == PlayerInPath(request), HttpStatus::Forbidden, "The profile is somebody else's");
                _state.Profiles.Update(user, ReadRequest<wire::UpdatePlayerProfileRequest>(request.body));
              }));
  }

  void AddTournamentRoutes() {
    using Urls = wire::TournamentUrls;
    const std::string day = "([^/]+)";
    _http.Get(Urls::GetPreliminaryData + day, Route([this](const Request& request) {
                // Needs no caller, so this route works without the header that names the player.
                return ToWireJson(Tournaments::Preliminary(DayInPath(request)));
              }));
    _http.Get(Urls::GetData + day, Route([this](const Request& request) {
                return ToWireJson(_state.Tournaments.Standings(CallerOf(request), DayInPath(request)));
              }));
    _http.Put(Urls::Join, Route([this](const Request& request) {
                return ToWireJson(
                    _state.Tournaments.Join(CallerOf(request), ReadRequest<wire::TournamentJoinRequest>(request.body)));
              }));
    _http.Put(Urls::UpdateScore, Route([this](const Request& request) {
                _state.Tournaments.UpdateScore(CallerOf(request),
                                               ReadRequest<wire::TournamentUpdateScoreRequest>(request.body));
              }));
    _http.Post(Urls::Claim, Route([this](const Request& request) {
                 return ToWireJson(_state.Tournaments.Claim(CallerOf(request)));
               }));
  }

  void AddCrashReportRoutes() {
    _http.Post("/reports", Route([this](const Request& request) { _crashReports.push_back(request.body); }));
    for (const std::string file : {"version_compatibility.txt", "FilterTest.txt"}) {
      // Captures the name by value, because the loop's variable is gone when a request comes.
      _http.Get("/crash-report/" + file, Route([file](const Request&) {
                  return platform::ReadFile(platform::SourcePath("sandbox/server/crash_report/" + file));
                }));
    }
  }

  void AddContentRoutes() {
    // The first group is the content's name. The number after it must be there, but is ignored:
    // "/content/test/12/" gives "test".
    const std::string folder = R"(/content/([\w-]+)/\d+/)";
    _http.Get(folder + R"(catalogue\.json)", Route([](const Request& request) {
                platform::OrderedMap<std::string, std::string> catalogue;
                // The catalogue for "live" stays empty. For other names it holds the hash of the
                // same text that the route below returns, so changed content shows as a changed
                // hash.
                if (request.matches[1] != "live")
                  catalogue.Set("DataHolder", platform::Sha256Hex(ContentBundle(request.matches[1])));
                return ToWireJson(catalogue);
              }));
    // The hash in the path is not compared: the answer is the content as it is now.
    _http.Get(folder + R"([0-9a-f]+\.json)",
              Route([](const Request& request) { return ContentBundle(request.matches[1]); }));
  }

  // Runs without the lock, because painting is slow and would delay all other requests.
  void AddPictureRoute(Painter painter) {
    // Bypasses Route, so conditions and tampering don't apply to pictures. Several requests may
    // call the painter at the same time, and it must be able to bear that.
    _http.Get(R"(/pictures/([\w.]+)\.png)", [painter](const Request& request, Response& response) {
      const std::optional<std::string> png = painter(request.matches[1]);
      if (png) response.set_content(*png, "image/png");
      response.status = png ? 200 : HttpStatus::NotFound;
    });
  }

  // `answer` returns a document or nothing, or throws a Refusal. Only one runs at a time.
  template <class Answer>
  httplib::Server::Handler Route(Answer answer) {
    return [this, answer](const Request& request, Response& response) {
      std::unique_lock lock(_mutex);
      // Counted under the lock, so that SetCondition knows how many requests it still has to wait
      // for.
      ++_waitingRequests;
      _changed.wait(lock, [this] { return _condition != ServerCondition::Late; });
      --_waitingRequests;
      // Wakes SetCondition, which can go on only when this handler gives up the lock.
      _changed.notify_all();

      Response lost;
      // Here the request takes effect, but its answer is thrown away. Under AskedTwice it is then
      // dealt with again, and the client gets the second answer: a registration that succeeds the
      // first time is answered with Conflict.
      if (_condition == ServerCondition::Unheard || _condition == ServerCondition::AskedTwice)
        Deal(answer, request, lost);
      const bool isSound = _condition == ServerCondition::Sound || _condition == ServerCondition::AskedTwice;
      isSound ? Deal(answer, request, response) : Misbehave(response);
    };
  }

  template <class Answer>
  void Deal(const Answer& answer, const Request& request, Response& response) {
    // The header carries the server's shifted time, and refusals have it too because it is set
    // before the answer is worked out.
    const auto seconds = static_cast<std::time_t>((Now() - DateTime::UnixEpoch()).TotalSeconds());
    response.set_header("Date", fmt::format("{:%a, %d %b %Y %H:%M:%S} GMT", fmt::gmtime(seconds)));
    try {
      if constexpr (std::is_void_v<decltype(answer(request))>) {
        answer(request);
        response.status = HttpStatus::NoContent;
      } else {
        response.set_content(_tamper ? _tamper(answer(request)) : answer(request), JsonType);
      }
      // Refusals skip this, which relies on the rule that a route changes nothing before it
      // refuses.
      Store();
    } catch (const Refusal& refusal) {
      response.status = refusal.Status;
      response.set_content(ToWireJson(refusal.Message()), JsonType);
    }
  }

  // The two kinds of rubbish set no status, so httplib sends them as 200 and the client can
  // recognise them only by their content.
  void Misbehave(Response& response) const {
    if (_condition == ServerCondition::Refusing) {
      response.status = HttpStatus::ServiceUnavailable;
    } else if (_condition == ServerCondition::RubbishPage) {
      response.set_content("<html>Welcome to our network</html>", "text/html");
    } else if (_condition == ServerCondition::RubbishJson) {
      response.set_content(R"({"Id":"7","Summaries":[)", JsonType);
    } else {
      // Unheard and Gone end here. One byte is promised, but the provider fails at once, so the
      // transfer breaks off without a body.
      response.set_content_provider(1, JsonType, [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
    }
  }

  // The offset is added to a time from SetTime as well as to the real one.
  DateTime Now() const { return (_time ? *_time : DateTime::UtcNow()) + _state.TimeOffset; }

  Tournaments::Caller CallerOf(const Request& request) const { return {UserOf(request), Now(), _state.Profiles}; }

  DateTime DayInPath(const Request& request) const {
    const std::string text = request.matches[1];
    // "today" follows the shifted clock, so it changes with SetTime and the offset.
    const std::optional<DateTime> day = text == "today" ? Now() : DateTime::Parse(text);
    Require(day && day->Kind() == platform::DateTimeKind::Utc, HttpStatus::BadRequest, "The path names no day in UTC");
    return *day;
  }

  void Load() {
    // Without a file the state starts empty, and the first successful request creates the file.
    if (_stateFile.empty() || !std::filesystem::exists(_stateFile)) return;
    _stored = platform::ReadFile(_stateFile);
    // Any problem stops the start. Going on with a state read in part would let the next Store
    // overwrite the file with it.
    if (!platform::ReadJson(_stored, _state).empty()) throw platform::Exception(_stateFile + " is damaged");
  }

  void Store() {
    if (_stateFile.empty()) return;
    std::string text = ToWireJson(_state);
    // Reading requests get here too, and this spares them a write.
    if (text == _stored) return;
    platform::ReplaceFile(_stateFile, text);
    // Remembered only after the file is replaced, so that a failed write is tried again after the
    // next successful request.
    _stored = std::move(text);
  }

  void Listen() {
    _http.set_payload_max_length(MaxRequestSize);
    _http.set_keep_alive_max_count(1);  // an idle connection would delay the end by seconds
    _http.set_tcp_nodelay(true);
    _http.set_socket_options([](socket_t) {});  // by default, other programs could use the same port
    // The system picks a free port, so several servers can run side by side. Binding before the
    // thread starts makes the port known for Url.
    const int port = _http.bind_to_any_port("127.0.0.1");
    if (port < 0) throw platform::Exception("The stand-in server finds no port");
    Url = fmt::format("http://127.0.0.1:{}", port);
    _listener = std::thread([this] { _http.listen_after_bind(); });
    while (!_http.is_running()) std::this_thread::yield();  // before that, stop() has no effect
  }

  const std::string _stateFile;
  // Guards the fields from `_state` to `_waitingRequests` once the server listens.
  std::mutex _mutex;
  // Signals in both directions: a new condition to the requests, and a smaller number of waiting
  // requests to SetCondition.
  std::condition_variable _changed;
  ServerState _state;
  std::vector<std::string> _crashReports;
  std::string _stored;  // the content of the file
  std::optional<DateTime> _time;
  ServerCondition _condition = ServerCondition::Sound;
  std::function<std::string(std::string)> _tamper;
  int _waitingRequests = 0;
  httplib::Server _http;
  std::thread _listener;
};

StandInServer::StandInServer(std::string stateFile, Painter painter)
    : _service(std::make_unique<Service>(std::move(stateFile), std::move(painter))) {}
// Stands here because deleting the Service needs its full definition.
StandInServer::~StandInServer() = default;

// The reference is valid only as long as this server exists.
const std::string& StandInServer::Url() const { return _service->Url; }
void StandInServer::SetTime(DateTime utc) { _service->SetTime(utc); }
void StandInServer::SetCondition(ServerCondition condition) { _service->SetCondition(condition); }
ServerCondition StandInServer::Condition() const { return _service->Condition(); }

void StandInServer::TamperWithAnswers(std::function<std::string(std::string)> tamper) {
  _service->TamperWithAnswers(std::move(tamper));
}

std::vector<std::string> StandInServer::CrashReports() const { return _service->CrashReports(); }

}  // namespace sandbox
