#pragma once

#include "engine/model/run/modifiers.h"

namespace engine {

// Is valid when what it creates is. All that it creates have its id.
class BaseGameModifierMetadata : public IGameModifierMetadata {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseGameModifierMetadata>& type);
};

}  // namespace engine
