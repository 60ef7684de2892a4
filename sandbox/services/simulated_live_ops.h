// Simulates the service for live operations. Each player gets each sample message once, when the player has reached its
// level and day, and one at a time. Gifts are repeated in each session until the player has seen them. Inboxes, scores
// and the list of sent messages are stored in a separate file. All calls are written to the journal.
#pragma once

#include <map>
#include <optional>

#include "platform/core/date_time.h"
#include "platform/services/live_ops.h"
#include "sandbox/services/journal.h"
#include "sandbox/services/sample_messages.h"

namespace sandbox {

class SimulatedLiveOps final : public platform::ILiveOps {
 public:
  using Response = platform::LiveOpsResponse;
  using State = std::optional<platform::LiveOpsPlayerState>;

  // Without a file, all data is lost at the end. `serverUrl` is the server with the pictures.
  SimulatedLiveOps(std::string stateFile, std::string serverUrl, Journal& journal);

  // For tests.
  bool SendsSamples = false;
  platform::LiveOpsStatus Status = platform::LiveOpsStatus::Success;  // the result of all requests
  // Loaded when they are first used. They can be changed, and others can be added.
  std::map<std::string, SampleMessage>& Samples();
  // Sends a sample now, even if it is not due. The player must have a session.
  void Deliver(const std::string& sample);
  // Creates the message for a sample, so that a test can damage and push it.
  platform::LiveOpsMessage Compose(const std::string& sample);
  // These two are not stored in an inbox.
  void Push(std::vector<platform::LiveOpsMessage> messages) { Send(std::move(messages)).Forget(); }
  void Push(platform::LiveOpsCommand command) { Send(std::move(command)).Forget(); }
  // Adds to the score of a progression in the inbox, which is then sent again.
  void AddScore(const std::string& sample, double score);
  bool HasSession() const { return _hasSession; }

  std::string Version() const override { return "simulated"; }
  platform::Task<> Initialize(platform::LiveOpsConfiguration configuration) override;
  platform::Task<> InitializeMessaging(bool validatesMessages) override;
  void SetPlayerId(std::string playerId) override;
  void SetLanguage(std::string languageCode) override;
  platform::Task<platform::LiveOpsAnswer<State>> GetPlayerState() override;
  platform::Task<> StartSession(State state) override;
  void SendEvent(const platform::LiveOpsEvent& event, const State& state) override;
  bool SupportsCurrency(std::string_view isoCode) const override;
  platform::Task<platform::LiveOpsAnswer<std::vector<platform::LiveOpsMessage>>> GetInboxMessages() override;
  platform::Task<Response> DeleteInboxMessage(std::string uuid) override;
  platform::Task<Response> UpdateInboxMessage(platform::LiveOpsMessage message) override;

 private:
  struct Delivery {
    std::string Sample;
    std::string Uuid;
    std::optional<std::int64_t> End;  // in seconds since 1970
    double Score = 0;
    platform::OrderedMap<std::string, std::string> CustomParameters = {};

    static void Describe(platform::Description<Delivery>& type);
  };
  struct Account {
    platform::DateTime FirstSession;
    platform::OrderedSet<std::string> Sent = {};
    std::vector<Delivery> Inbox = {};

    static void Describe(platform::Description<Account>& type);
  };

  // Expired messages are removed before.
  Account& CurrentAccount();
  void Store() const;
  Delivery NewDelivery(const std::string& sample);
  platform::LiveOpsMessage MessageOf(const Delivery& delivery);
  void OnOccasion(const std::string& occasion);
  std::optional<std::string> SampleDueOn(const std::string& occasion);
  void SendUnseenGifts();
  platform::Task<Response> Answer() const;
  platform::Task<> Send(std::vector<platform::LiveOpsMessage> messages);
  platform::Task<> Send(platform::LiveOpsCommand command);

  std::string _stateFile;
  std::string _serverUrl;
  Journal& _journal;
  std::optional<std::map<std::string, SampleMessage>> _samples;
  platform::OrderedMap<std::string, Account> _accounts;  // by player id
  std::string _playerId;
  std::string _language;
  State _state;
  bool _hasSession = false;
};

}  // namespace sandbox
