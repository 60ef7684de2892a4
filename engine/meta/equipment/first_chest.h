// Makes the next upgrade of a relic free, for the lesson on upgrading: that of the first relic in the player's very
// first chest, if this is the chest that content provides for the lesson.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;
class INotificationService;

class PermaItemFtueController final : public Receives<ChestOpenedSignal> {
 public:
  PermaItemFtueController(const GameMetadataController& content, IDebug& debug, INotificationService& notifications)
      : _content(content), _debug(debug), _notifications(notifications) {}

  void OnSignalReceived(const ChestOpenedSignal& signal) override;

 private:
  const GameMetadataController& _content;
  IDebug& _debug;
  INotificationService& _notifications;
};

}  // namespace engine
