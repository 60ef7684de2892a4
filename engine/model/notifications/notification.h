// Messages from the engine to the client, besides the answers to requests.
//
// A plain notification is sent with one answer and then forgotten. A claimable one is stored in the player's save and
// repeated in every answer until the player claims it. An engine message is sent to the client at once, without an
// answer.
#pragma once

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/object.h"

namespace engine {

class INotification : public platform::Object {};

class IClaimableNotification : public INotification {
 public:
  // The player claims the notification by this id. It stays the same after saving and loading.
  platform::Guid Id = platform::Guid::New();

  static void Describe(platform::Description<IClaimableNotification>& type);
};

class IEngineMessage {
 public:
  virtual ~IEngineMessage() = default;
};

}  // namespace engine
