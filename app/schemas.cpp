/*
 * Writes two JSON schemas, one for content files and one for scenes. Both are derived from
 * registered types, so each registration has to run before the schema that depends on it. The
 * content schema covers a list of record types given here, while the scene schema takes no list
 * and covers the components registered by then.
 */
#include "app/schemas.h"

#include "client/showcase/showcase.h"
#include "client/startup/composition.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/online/server_communication_config.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/run/modifiers.h"
#include "engine/module.h"
#include "platform/core/files.h"
#include "platform/core/schema.h"
#include "platform/host/host.h"
#include "platform/scene/scene_schema.h"

namespace app {

using namespace engine;

namespace {

// Turns a list of record types into one schema. The pack becomes an array of addresses of type
// descriptions, in the order given: two records make an array of two. At least one is needed,
// because the array's type is deduced from its elements.
template <class... Records>
std::string SchemaOfFiles() {
  return platform::JsonSchemaOf(std::array{&platform::TypeOf<platform::Ref<const Records>>...});
}

}  // namespace

void WriteSchemas(const std::string& folder) {
  RegisterTypes();
  // A new kind of content file has to be added to this list, or the schema won't know it.
  platform::ReplaceFile(
      folder + "/content.json",
      SchemaOfFiles<SymbolEntityMetadata, RelicEntityMetadata, EntityGroup, EntityBoosterMetadata, BoosterPackMetadata,
                    WorldMetadata, HeroMetadata, IGameModifier, QuestionMarkMetadata, BaseQuestMetadata,
                    BaseAchievementMetadata, SeasonPassMetadata, RelicChestMetadata, IPremiumShopBundle,
                    GameConfigMetadata, SeasonPassConfig, TournamentConfig, engine::ServerCommunicationConfig>());
  // The stage's own components, the game's and the showcase's are all registered before the schema
  // is made, so that the scenes of each can be checked.
  platform::RegisterStageComponents();
  client::RegisterGameComponents();
  client::RegisterShowcase();
  platform::ReplaceFile(folder + "/scenes.json", platform::SceneSchema());
}

}  // namespace app
