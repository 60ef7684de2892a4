// The first chest of all, if it is the one that content has made for that, begins the lesson on upgrading: the next
// level of its first relic is free.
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
