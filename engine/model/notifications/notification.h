// What the engine tells the client apart from the answer to a request.
//
// A plain notification goes out with one answer and is then forgotten. A claimable one is kept in the player's save and
// repeated in every answer until the player claims it. An engine message is pushed to the client outside any answer.
#pragma once

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/object.h"

namespace engine {

class INotification : public platform::Object {};

class IClaimableNotification : public INotification {
 public:
  // The player claims it by this id, which stays the same when the save is read back.
  platform::Guid Id = platform::Guid::New();

  static void Describe(platform::Description<IClaimableNotification>& type);
};

class IEngineMessage {
 public:
  virtual ~IEngineMessage() = default;
};

}  // namespace engine
