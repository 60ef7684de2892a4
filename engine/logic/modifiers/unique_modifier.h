#pragma once

#include "engine/model/run/modifiers.h"

namespace engine {

// A set of modifiers has room for one of its kind.
class UniqueGameModifier : public IGameModifier {
 public:
  bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                            const IGameContext& context) const override;

 protected:
  UniqueGameModifier() = default;
};

}  // namespace engine
