/*
 * Searches the inbox by template key; the single lookup takes the head of the full one, so both
 * agree on the order.
 */
#include "client/state/liveops/contracts.h"

#include "client/state/liveops/message_wrapper.h"

namespace client {

auto IKinoaMessagesController::TryGetKinoaMessage(std::string_view templateKey) const -> Message {
  const std::vector<Message> messages = GetKinoaMessages(templateKey);
  return messages.empty() ? nullptr : messages.front();
}

auto IKinoaMessagesController::GetKinoaMessages(std::string_view templateKey) const -> std::vector<Message> {
  std::vector<Message> messages;
  // The matches go into a separate vector, so callers can go through it even while the inbox
  // changes.
  for (const auto& [uuid, message] : InboxMessages()) {
    if (message->TemplateKey() == templateKey) messages.push_back(message);
  }
  return messages;
}

}  // namespace client
