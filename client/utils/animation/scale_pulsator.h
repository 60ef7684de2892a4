/*
 * Keeps the settings of the pulse and the size it is based on.
 */
#pragma once

#include "platform/scene/component.h"

namespace client {

// Grows and shrinks while it is enabled.
class ScalePulsator final : public platform::Component {
 public:
  static void Describe(platform::Description<ScalePulsator>& type);

 private:
  // Stored once and not in OnEnable, since disabling may interrupt a pulse and leave the node
  // enlarged.
  void Awake() override { _startingScale = GetNode().LocalScale(); }
  void OnEnable() override;
  platform::Routine Pulsate();

  // Relative to the starting scale.
  float _amount = 0.1f;
  float _duration = 0.5f;
  bool _ignoreTimeScale = false;
  platform::Vector3 _startingScale;
  platform::RoutineHandle _pulsing;
};

}  // namespace client
