// Greets a run with its world's rules, unless the game has just been launched or a tournament is only begun anew.
#pragma once

#include "client/contracts/run/run_notifications.h"

namespace client {

class ScenesController;

class ModifiersOverviewStep final : public IPopupStep {
 public:
  explicit ModifiersOverviewStep(ScenesController& scenes) : _scenes(scenes) {}

  PopupTurn Turn() const override { return PopupTurn::Entrance; }
  platform::Task<> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
};

}  // namespace client
