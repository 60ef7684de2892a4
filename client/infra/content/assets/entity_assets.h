// The common base of symbols and relics, symbols themselves, and the boosters for symbols.
//
// Pictures and animations are given by name. If an animation or a sound is empty, the code that plays the spin uses a
// general one.
#pragma once

#include <cstdint>
#include <optional>

#include "client/infra/content/assets/engine_data_asset.h"
#include "client/utils/audio/audio_clip_fx_pack.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/ordered_map.h"
#include "platform/drawing/color.h"

namespace engine {
class EntityBoosterMetadata;
class IContentLocker;
class IEntityMetadata;
class IGameContext;
class SymbolEntityMetadata;
enum class HeroType : std::int32_t;
}  // namespace engine

namespace client {

class EntityBoosterAsset final : public BaseEngineDataAssetWithId<engine::EntityBoosterMetadata> {
 public:
  std::string Icon() const { return PictureIn("boosters"); }
  std::string TranslatedInfo() const;
  // The booster's effect in two or three words.
  std::string Gist() const;
  // The colour of symbols with this booster. Empty if it doesn't change their colour.
  const std::string& BoosterMaterial() const { return _boosterMaterial; }
  const std::string& AnimationAsset() const { return _animationAsset; }

  Needs GetNeeds() const override;
  static void Describe(platform::Description<EntityBoosterAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "EntityBooster"; }

  std::string _boosterMaterial;
  std::string _animationAsset;
};

struct EntityVisualData {
  std::string Sprite;
  bool ForceHideCounter = false;
  bool ShowEntityInLibrary = true;
  platform::Color CounterColor;

  std::string IdleAnimation;
  std::string SpawnAnimation;
  std::string DestroyAnimation;
  std::string CounterChangedAnimation;
  bool AwaitSpawnAnimation = true;
  bool AwaitDestroyAnimation = false;
  // Animations by the class of the component that acts.
  platform::OrderedMap<std::string, std::string> ComponentAnimations;

  AudioClipFxPack SpawnSoundParam;
  AudioClipFxPack DestroySoundParam;
  AudioClipFxPack ComponentSoundParam;

  static void Describe(platform::Description<EntityVisualData>& type);
};

class IBaseEntityAsset : public IEngineAssetWithGuid {
 public:
  virtual const engine::IEntityMetadata& EntityMetadata() const = 0;
  engine::EntityType EntityType() const;
  engine::RarityType Rarity() const;
  // Absent if all heroes can get the item.
  virtual std::optional<engine::HeroType> Hero() const = 0;
  // Absent if the item isn't locked at first.
  platform::Ptr<const engine::IContentLocker> LockConditions() const;
  virtual std::int32_t BaseWorth(const engine::IGameContext&, bool /*isUpgraded*/) const { return 0; }

  const EntityVisualData& VisualData() const { return _visualData; }
  const std::string& Sprite() const { return _visualData.Sprite; }
  // The description, with its markup.
  std::string TranslatedInfo() const;
  // An example for players who don't understand the description. Few items have one.
  std::optional<std::string> Example() const;

  // The animation for this component, which may belong to the item, its upgrade or its booster.
  std::string GetAnimationForComponentId(const platform::Guid& componentId,
                                         platform::Ptr<const EntityBoosterAsset> booster) const;

  Needs GetNeeds() const override;

 protected:
  void Identify(const platform::Guid& id, std::string fileStem, std::string_view recordName);

  EntityVisualData _visualData;

 private:
  // If this component comes from an upgrade, returns the component that it replaces.
  virtual platform::Guid GetReplacedComponentId(const platform::Guid&) const { return {}; }
};

class SymbolAsset final : public BaseEngineDataAssetWithId<engine::SymbolEntityMetadata, IBaseEntityAsset> {
 public:
  const engine::IEntityMetadata& EntityMetadata() const override;
  std::optional<engine::HeroType> Hero() const override;
  std::int32_t BaseWorth(const engine::IGameContext& gameContext, bool isUpgraded) const override;
  // If an upgrade changes only the symbol's worth, this is the normal description.
  std::string UpgradedInfo() const;
  bool IsCurse() const { return _isCurse; }
  // The sleeping form of a boss, which turns into the boss itself.
  bool IsAsleep() const { return _isAsleep; }
  // Its worth is random. Computing it would use up one of the run's random numbers.
  bool HasRandomWorth() const { return _hasRandomWorth; }
  // Its worth or its counter depends on the toll. There is no toll between runs.
  bool GoesByTheToll() const { return _goesByTheToll; }

  static void Describe(platform::Description<SymbolAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "Slot"; }
  std::string GetEntityTermBaseNoCache() const override;
  platform::Guid GetReplacedComponentId(const platform::Guid& componentId) const override;

  bool _isCurse = false;
  bool _isAsleep = false;
  bool _hasRandomWorth = false;
  bool _goesByTheToll = false;
};

// The colour of an item in all places that show it. Villains have a rim like sealing wax, and upgraded symbols a golden
// one, unless their booster has a colour of its own.
std::string TintOf(const IBaseEntityAsset& item, bool isUpgraded, platform::Ptr<const EntityBoosterAsset> booster);

}  // namespace client
