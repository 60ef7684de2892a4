/*
 * Plays a live operations server with an inbox for each player, kept in a JSON file. Session
 * starts and game events become occasions: OnOccasion raises the scores of messages in the inbox
 * and then delivers at most one sample that is due. Requests wait a frame in Answer and get the
 * status that is set, and Send passes messages and commands to the game through events. Initialize
 * must come before anything that touches an account, because a new account is stored at once and
 * would replace the file before it was read.
 */
#include "sandbox/services/simulated_live_ops.h"

#include <fmt/format.h>

#include <filesystem>

#include "platform/async/application.h"
#include "platform/core/files.h"
#include "platform/core/guid.h"
#include "platform/core/json.h"
#include "sandbox/services/simulated_analytics.h"

namespace sandbox {

using platform::Application;
using platform::LiveOpsAnswer;
using platform::LiveOpsMessage;
using platform::Task;

namespace {

std::int64_t SecondsSince1970() {
  return static_cast<std::int64_t>((Application::Loop().UtcNow() - platform::DateTime::UnixEpoch()).TotalSeconds());
}

// Only a button that closes the message and gives something makes it a gift.
bool IsGift(const SampleMessage& sample) {
  for (const auto& [key, button] : sample.Buttons) {
    if (button.Click == platform::MessageButton::Click::Close && !button.Gives.IsEmpty()) return true;
  }
  return false;
}

// Without a state the text is empty, so the journal shows an empty player.
std::string DescribePlayer(const SimulatedLiveOps::State& state) {
  if (!state) return {};
  platform::TypedParameters fields{{"Level", std::int64_t{state->Level}}};
  for (const auto& [currency, amount] : state->Balance) fields.emplace_back(currency, amount);
  fields.emplace_back("ExtraId1", state->Identifiers.ExtraId1);
  return DescribeParameters(fields);
}

}  // namespace

// These names identify the members in the stored JSON, so renaming one affects files that already
// exist.
void SimulatedLiveOps::Delivery::Describe(platform::Description<Delivery>& type) {
  type.Member<&Delivery::Sample>("Sample")
      .Member<&Delivery::Uuid>("Uuid")
      .Member<&Delivery::End>("End")
      .Member<&Delivery::Score>("Score")
      .Member<&Delivery::CustomParameters>("CustomParameters");
}

void SimulatedLiveOps::Account::Describe(platform::Description<Account>& type) {
  type.Member<&Account::FirstSession>("FirstSession").Member<&Account::Sent>("Sent").Member<&Account::Inbox>("Inbox");
}

SimulatedLiveOps::SimulatedLiveOps(std::string stateFile, std::string serverUrl, Journal& journal)
    : _stateFile(std::move(stateFile)), _serverUrl(std::move(serverUrl)), _journal(journal) {}

// ---- The session

Task<> SimulatedLiveOps::Initialize(platform::LiveOpsConfiguration configuration) {
  _journal.Write("InitializeLiveOps", {{"game", configuration.GameId},
                                       {"timeout", fmt::to_string(configuration.NetworkTimeout.count())},
                                       {"attempts", fmt::to_string(configuration.MaxAttempts)},
                                       {"validates", fmt::to_string(configuration.ValidatesEvents)}});
  // Read during the call itself; only the returned task waits. Without a file the accounts stay as
  // they are.
  if (std::filesystem::exists(_stateFile)) platform::ReadJson(platform::ReadFile(_stateFile), _accounts);
  return Application::Loop().NextFrame();
}

Task<> SimulatedLiveOps::InitializeMessaging(bool validatesMessages) {
  _journal.Write("InitializeMessaging", {{"validates", fmt::to_string(validatesMessages)}});
  return Application::Loop().NextFrame();
}

void SimulatedLiveOps::SetPlayerId(std::string playerId) {
  _journal.Write("SetLiveOpsPlayer", {{"id", playerId}});
  // Only stores the id. The account is found or created when CurrentAccount next runs.
  _playerId = std::move(playerId);
}

void SimulatedLiveOps::SetLanguage(std::string languageCode) {
  _journal.Write("SetLiveOpsLanguage", {{"language", languageCode}});
  _language = std::move(languageCode);
}

Task<LiveOpsAnswer<SimulatedLiveOps::State>> SimulatedLiveOps::GetPlayerState() {
  _journal.Write("GetPlayerState");
  // Braces are evaluated from left to right, so _state is read after the wait and includes changes
  // made meanwhile. It is returned even with a failed status.
  co_return {co_await Answer(), _state};
}

Task<> SimulatedLiveOps::StartSession(State state) {
  _journal.Write("StartLiveOpsSession", {{"player", DescribePlayer(state)}});
  const Response response = co_await Answer();
  // A failed start also ends an earlier session, so SendEvent then triggers no occasions. The last
  // known state stays.
  _hasSession = response.IsSuccessful();
  if (!_hasSession) co_return SessionStartFailed.SafeInvoke(response);
  // Must come before OnOccasion, which needs the player's level to choose a sample.
  _state = std::move(state);
  SessionStarted.SafeInvoke(response);
  OnOccasion("SessionStart");
  SendUnseenGifts();
}

void SimulatedLiveOps::SendEvent(const platform::LiveOpsEvent& event, const State& state) {
  // This name is also the occasion that samples are matched with, so a custom event triggers those
  // that mention its name.
  const std::string name = event.Is == platform::LiveOpsEvent::Kind::Custom ? event.Name : platform::ToString(event.Is);
  const auto& paid = event.Payment;
  // A payment is added to the name: 4.9 spent in EUR on gems ends in "4.90 EUR for gems".
  _journal.Write(
      "LiveOpsEvent",
      {{"event", paid ? fmt::format("{} {:.2f} {} for {}", name, paid->Spent, paid->Currency, paid->ProductId) : name},
       {"parameters", DescribeParameters(event.Parameters)},
       {"player", DescribePlayer(state)}});
  // Stored first, so a level reached with this event already counts for the samples below. An
  // event without a state keeps the former one.
  if (state) _state = state;
  if (_hasSession && Status == platform::LiveOpsStatus::Success) OnOccasion(name);
}

bool SimulatedLiveOps::SupportsCurrency(std::string_view isoCode) const {
  return isoCode == "USD" || isoCode == "EUR" || isoCode == "GBP";
}

Task<SimulatedLiveOps::Response> SimulatedLiveOps::Answer() const {
  // Status is read after this wait, so a change during the frame still affects the answer.
  co_await Application::Loop().NextFrame();
  co_return {Status, Status == platform::LiveOpsStatus::Success ? "" : "Simulated"};
}

// ---- The inbox

SimulatedLiveOps::Account& SimulatedLiveOps::CurrentAccount() {
  // TryAdd succeeds only for a new player. The account is stored at once, so that the days since
  // the first session are counted from the same date after a restart.
  if (_accounts.TryAdd(_playerId, {Application::Loop().UtcNow()})) Store();
  Account& account = *_accounts.Find(_playerId);
  // A message goes in the very second it ends. An empty End compares as less than any number and
  // would be removed too, which is why Deliver keeps such messages out of the inbox. The removal
  // can move elements, so don't hold iterators into the inbox across a call of CurrentAccount.
  std::erase_if(account.Inbox, [](const Delivery& delivery) { return delivery.End <= SecondsSince1970(); });
  return account;
}

void SimulatedLiveOps::Store() const {
  // Without a file name the accounts live only in memory.
  if (!_stateFile.empty())
    platform::ReplaceFile(_stateFile, platform::WriteJson(_accounts, platform::JsonLayout::Wire));
}

Task<LiveOpsAnswer<std::vector<LiveOpsMessage>>> SimulatedLiveOps::GetInboxMessages() {
  _journal.Write("GetInboxMessages");
  LiveOpsAnswer<std::vector<LiveOpsMessage>> answer{co_await Answer()};
  if (!answer.IsSuccessful()) co_return answer;
  for (const Delivery& delivery : CurrentAccount().Inbox) {
    // A stored inbox can name a sample that no longer exists. It is passed over here, because
    // MessageOf would throw, but it stays in the inbox.
    if (Samples().contains(delivery.Sample)) answer.Data.push_back(MessageOf(delivery));
  }
  co_return answer;
}

Task<SimulatedLiveOps::Response> SimulatedLiveOps::DeleteInboxMessage(std::string uuid) {
  _journal.Write("DeleteInboxMessage", {{"uuid", uuid}});
  const Response response = co_await Answer();
  const auto isMeant = [&](const Delivery& delivery) { return delivery.Uuid == uuid; };
  // Stores only if something was removed. An unknown uuid still gets the successful response.
  if (response.IsSuccessful() && std::erase_if(CurrentAccount().Inbox, isMeant) > 0) Store();
  co_return response;
}

Task<SimulatedLiveOps::Response> SimulatedLiveOps::UpdateInboxMessage(LiveOpsMessage message) {
  _journal.Write("UpdateInboxMessage", {{"uuid", message.Uuid}});
  const Response response = co_await Answer();
  if (!response.IsSuccessful()) co_return response;
  // Looked up after the wait, because the inbox may have changed during that frame.
  std::vector<Delivery>& inbox = CurrentAccount().Inbox;
  const auto kept = std::ranges::find(inbox, message.Uuid, &Delivery::Uuid);
  if (kept == inbox.end()) co_return {platform::LiveOpsStatus::ProtocolError, "The inbox has no such message"};
  // Merges: parameters that the message doesn't mention keep their values, and its other fields
  // are ignored.
  for (const auto& [key, value] : message.CustomParameters) kept->CustomParameters.Set(key, value);
  Store();
  co_return response;
}

// ---- Sending

std::map<std::string, SampleMessage>& SimulatedLiveOps::Samples() {
  // Read at the first use and kept, so later calls return the same map, including changes made
  // through the reference.
  if (!_samples) _samples = ReadSampleMessages();
  return *_samples;
}

void SimulatedLiveOps::OnOccasion(const std::string& occasion) {
  // Goes through a copy, because AddScore calls CurrentAccount, which can remove messages from the
  // real inbox.
  for (const Delivery& delivery : std::vector(CurrentAccount().Inbox)) {
    const auto sample = Samples().find(delivery.Sample);
    const double* const score = sample == Samples().end() ? nullptr : sample->second.Scores.Find(occasion);
    if (score) AddScore(delivery.Sample, *score);
  }
  // Comes after the scores, so a new message gets no score from the occasion that brought it.
  if (const auto due = SampleDueOn(occasion)) Deliver(*due);
}

// If several messages are due, returns the one for the lowest level.
std::optional<std::string> SimulatedLiveOps::SampleDueOn(const std::string& occasion) {
  if (!SendsSamples || !_state) return std::nullopt;
  const Account& account = CurrentAccount();
  // Counts calendar days from 1: a first session at 23:00 and another at 01:00 the next morning
  // are days 1 and 2.
  const double day = 1 + (Application::Loop().UtcNow().Date() - account.FirstSession.Date()).TotalDays();
  std::optional<std::string> due;
  for (const auto& [name, sample] : Samples()) {
    // Levels are compared with one more than the state's: at Level 4, samples from level 5 are
    // already due.
    if (sample.On != occasion || sample.FromLevel > _state->Level + 1 || sample.FromDay > day) continue;
    // Each sample is chosen once per account. With equal levels the first name in the map's order
    // wins, because the comparison is strict.
    if (!account.Sent.Contains(name) && (!due || sample.FromLevel < Samples().at(*due).FromLevel)) due = name;
  }
  return due;
}

void SimulatedLiveOps::Deliver(const std::string& sample) {
  // Made first, so an unknown sample throws before the account is changed.
  const Delivery delivery = NewDelivery(sample);
  Account& account = CurrentAccount();
  account.Sent.Add(sample);
  // A message without an end is sent once and never kept, so it can't be listed, scored or sent
  // again.
  if (delivery.End) account.Inbox.push_back(delivery);
  Store();
  Push({MessageOf(delivery)});
}

// Gives a message with a new uuid but neither sends it nor marks the sample as sent.
LiveOpsMessage SimulatedLiveOps::Compose(const std::string& sample) { return MessageOf(NewDelivery(sample)); }

void SimulatedLiveOps::AddScore(const std::string& sample, double score) {
  std::vector<Delivery>& inbox = CurrentAccount().Inbox;
  // If the sample is in the inbox twice, only the first delivery gets the score.
  const auto kept = std::ranges::find(inbox, sample, &Delivery::Sample);
  if (kept == inbox.end()) throw platform::Exception(sample + " is not in the inbox");
  kept->Score += score;
  Store();
  // Composed after the addition, so it carries the new total, not the difference, under the same
  // uuid.
  LiveOpsMessage message = MessageOf(*kept);
  message.IsScoreChange = true;
  Push({message});
}

// Players take a gift as soon as they see it. So the gifts that are still in the inbox were waiting when the game was
// closed, and are sent again.
void SimulatedLiveOps::SendUnseenGifts() {
  for (const Delivery& delivery : CurrentAccount().Inbox) {
    const auto sample = Samples().find(delivery.Sample);
    if (sample != Samples().end() && IsGift(sample->second)) Push({MessageOf(delivery)});
  }
}

SimulatedLiveOps::Delivery SimulatedLiveOps::NewDelivery(const std::string& sample) {
  if (!Samples().contains(sample)) throw platform::Exception("There is no sample message called " + sample);
  // Half an hour gives 1800 seconds, and fractions of a second are dropped. Zero or less means
  // that the message has no end.
  const auto seconds = static_cast<std::int64_t>(Samples().at(sample).Hours * 3600);
  return {sample, platform::Guid::New().ToString(),
          seconds > 0 ? std::optional(SecondsSince1970() + seconds) : std::nullopt};
}

LiveOpsMessage SimulatedLiveOps::MessageOf(const Delivery& delivery) {
  const SampleMessage& sample = Samples().at(delivery.Sample);
  // Composed anew each time, so a message from the inbox follows a later change of language. Only
  // the values set below come from the delivery.
  LiveOpsMessage message = sample.Compose(delivery.Sample, _language, _serverUrl);
  message.Uuid = delivery.Uuid;
  if (delivery.End) message.Countdown = {*delivery.End, sample.ShowsCountdown};
  message.Score = delivery.Score;
  message.CustomParameters = delivery.CustomParameters;
  return message;
}

Task<> SimulatedLiveOps::Send(std::vector<LiveOpsMessage> messages) {
  // Written before the wait, so the journal shows the messages a frame before the game gets them.
  for (const LiveOpsMessage& message : messages)
    _journal.Write("PushMessage", {{"message", message.Name}, {"uuid", message.Uuid}});
  co_await Application::Loop().NextFrame();
  MessagesReceived.SafeInvoke(messages);
}

Task<> SimulatedLiveOps::Send(platform::LiveOpsCommand command) {
  _journal.Write("PushCommand", {{"command", platform::NameOf(command.Is)}});
  co_await Application::Loop().NextFrame();
  CommandReceived.SafeInvoke(command);
}

}  // namespace sandbox
