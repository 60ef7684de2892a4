#include "client/state/liveops/contracts.h"

#include "client/state/liveops/message_wrapper.h"

namespace client {

auto IKinoaMessagesController::TryGetKinoaMessage(std::string_view templateKey) const -> Message {
  for (const auto& [uuid, message] : InboxMessages()) {
    if (message->TemplateKey() == templateKey) return message;
  }
  return nullptr;
}

}  // namespace client
