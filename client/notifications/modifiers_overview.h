// Shows the world's special rules when a run is opened, except after the start of the game or when a tournament is only
// restarted.
#pragma once

#include "client/contracts/run/run_notifications.h"

namespace client {

class ScenesController;

class ModifiersOverviewStep final : public IPopupStep {
 public:
  struct Needs {
    ScenesController& Scenes;
  };
  explicit ModifiersOverviewStep(const Needs& needs) : _needs(needs) {}

  PopupTurn Turn() const override { return PopupTurn::Entrance; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  const Needs _needs;
};

}  // namespace client
