#pragma once

#include "engine/model/run/modifiers.h"

namespace engine {

// The metadata is valid when the modifiers that it creates are. All of them have its id.
class BaseGameModifierMetadata : public IGameModifierMetadata {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseGameModifierMetadata>& type);
};

}  // namespace engine
