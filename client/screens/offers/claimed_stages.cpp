/*
 * Reads and writes the number of claimed rewards, kept as text in a custom parameter of the
 * message. The service is told first, and the local message follows only if that succeeds.
 */
#include "client/screens/offers/claimed_stages.h"

#include "client/state/liveops/contracts.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"

namespace client {

using platform::LiveOpsMessage;
using platform::Ref;

namespace {

constexpr const char* ClaimedStageKey = "claimed_stage";

}  // namespace

Ref<KinoaMessageWrapper> LatestOf(const Ref<KinoaMessageWrapper>& message, const IKinoaMessagesController& messages) {
  if (const auto* const latest = messages.InboxMessages().Find(message->Uuid())) return *latest;
  // A message with a countdown that isn't in the inbox is over; one without is used as it was
  // given.
  return message->Message.Countdown ? nullptr : message;
}

// Stages count from 0, so the number claimed is also the next index: "2" gives 2, while an absent
// or negative number gives 0.
std::int32_t GetNextUnclaimedStageIndex(const LiveOpsMessage& message) {
  const std::string* const claimed = message.CustomParameters.Find(ClaimedStageKey);
  return claimed ? std::max(ParseMessageNumber(*claimed), 0) : 0;
}

platform::Task<platform::LiveOpsResponse> TellOfClaimedStages(platform::ILiveOps& service,
                                                              const IKinoaMessagesController& messages,
                                                              Ref<KinoaMessageWrapper> message, std::int32_t count) {
  LiveOpsMessage claimed = message->Message;
  claimed.CustomParameters = {{ClaimedStageKey, std::to_string(count)}};
  const platform::LiveOpsResponse response = co_await service.UpdateInboxMessage(claimed);
  if (!response.IsSuccessful()) co_return response;
  // Looked up after the wait, because the message may have been replaced or removed meanwhile.
  if (const auto latest = LatestOf(message, messages)) latest->Message.CustomParameters = claimed.CustomParameters;
  co_return response;
}

}  // namespace client
