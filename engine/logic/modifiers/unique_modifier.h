#pragma once

#include "engine/model/run/modifiers.h"

namespace engine {

// Only one modifier of its kind fits into a set of modifiers.
class UniqueGameModifier : public IGameModifier {
 public:
  bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>> selectedModifiers,
                            const IGameContext& context) const override;

 protected:
  UniqueGameModifier() = default;
};

}  // namespace engine
