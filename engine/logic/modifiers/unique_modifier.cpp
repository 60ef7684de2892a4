/*
 * Keeps a modifier out of a selection that already has one of exactly the same class.
 */
#include "engine/logic/modifiers/unique_modifier.h"

#include <algorithm>

namespace engine {

using platform::Ref;

bool UniqueGameModifier::IsEligibleForPicking(std::span<const Ref<const IGameModifier>> selectedModifiers,
                                              const IGameContext&) const {
  return std::ranges::none_of(selectedModifiers, [&](const auto& selected) {
    // Given a reference to a polymorphic object, typeid yields its dynamic type; the Ref itself
    // would yield the type of the pointer.
    const IGameModifier& other = *selected;
    return typeid(other) == typeid(*this);
  });
}

}  // namespace engine
