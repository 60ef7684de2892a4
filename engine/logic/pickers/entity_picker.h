// Draws the options of a picker. For each place that is not predetermined, it draws first the rarity, then for symbols
// whether it is upgraded, and then the entity. This order is part of the rules. It neither reserves the options nor
// adds boosters.
#pragma once

#include "engine/model/entity/metadata_references.h"
#include "engine/model/run/entity_pick.h"
#include "platform/core/exception.h"

namespace engine {

class GameMetadataController;
class IDebug;
class PickerLuckModifiersController;

using PickerOptions = std::vector<platform::Ref<IEntityMetadataReferences>>;

class EmptyEntityPoolException final : public platform::Exception {
 public:
  using Exception::Exception;
};

class EntityPickerService {
 public:
  EntityPickerService(const GameMetadataController& content, const PickerLuckModifiersController& luck, IDebug& debug,
                      IRandomProvider& random)
      : _content(content), _luck(luck), _debug(debug), _random(random) {}

  // Returns exactly as many options as the picker has places, up to MaxPickAmount. Throws an EmptyEntityPoolException
  // if there are too few.
  PickerOptions GeneratePicks(const IGameContext& context, const EntityPickEventMetadata& picker) const;

 private:
  class Generation;

  const GameMetadataController& _content;
  const PickerLuckModifiersController& _luck;
  IDebug& _debug;
  IRandomProvider& _random;
};

}  // namespace engine
