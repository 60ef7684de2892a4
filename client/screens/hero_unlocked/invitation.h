// Asks once, between two runs, whether to sail with a hero who has just joined.
#pragma once

#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"

namespace client {

class HeroAcknowledgeContext;
class ScenesController;
class VarnholdResourceProvider;

class NewHeroInvitation {
 public:
  NewHeroInvitation(ScenesController& scenes, const VarnholdResourceProvider& resourceProvider,
                    const HeroAcknowledgeContext& newHeroes)
      : _scenes(scenes), _resourceProvider(resourceProvider), _newHeroes(newHeroes) {}

  // Until the player has been asked, also after a restart.
  static void SetDue();

  // Whom they would rather sail with. Nobody asks who has found the hero without it.
  platform::Task<std::optional<engine::HeroType>> Ask(engine::HeroType usual);

 private:
  ScenesController& _scenes;
  const VarnholdResourceProvider& _resourceProvider;
  const HeroAcknowledgeContext& _newHeroes;
};

}  // namespace client
