// What symbols and relics have in common, symbols, and the boosters that are put on them.
//
// Pictures and animations are given by their names. An empty animation or a pack without clips leaves the choice to
// whoever plays the spin back.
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
  // What it does, in two or three words.
  std::string Gist() const;
  // The tint of a symbol that carries it; empty for none.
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
  // By the class of the component.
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
  // Empty for an item of all heroes.
  virtual std::optional<engine::HeroType> Hero() const = 0;
  // Absent for one that is there from the start.
  platform::Ptr<const engine::IContentLocker> LockConditions() const;
  virtual std::int32_t BaseWorth(const engine::IGameContext&, bool /*isUpgraded*/) const { return 0; }

  const EntityVisualData& VisualData() const { return _visualData; }
  const std::string& Sprite() const { return _visualData.Sprite; }
  // In the markup of descriptions.
  std::string TranslatedInfo() const;
  // For who has read that and asks what it means. Few have one.
  std::optional<std::string> Example() const;

  // What plays when that component acts, be it the item's own, an upgrade's or the booster's.
  std::string GetAnimationForComponentId(const platform::Guid& componentId,
                                         platform::Ptr<const EntityBoosterAsset> booster) const;

  Needs GetNeeds() const override;

 protected:
  void Identify(const platform::Guid& id, std::string fileStem, std::string_view recordName);

  EntityVisualData _visualData;

 private:
  // The component that an upgrade has put this one in the place of.
  virtual platform::Guid GetReplacedComponentId(const platform::Guid&) const { return {}; }
};

class SymbolAsset final : public BaseEngineDataAssetWithId<engine::SymbolEntityMetadata, IBaseEntityAsset> {
 public:
  const engine::IEntityMetadata& EntityMetadata() const override;
  std::optional<engine::HeroType> Hero() const override;
  std::int32_t BaseWorth(const engine::IGameContext& gameContext, bool isUpgraded) const override;
  // Whether it acts on the other, or waits for it. Never itself: its own kind is no company.
  bool Names(const IBaseEntityAsset& other) const;
  // The plain description where upgrading changes only its worth.
  std::string UpgradedInfo() const;
  bool IsCurse() const { return _isCurse; }
  // A boss's other face. It turns into the one that he is known by.
  bool IsAsleep() const { return _isAsleep; }
  // What it takes in a spin, it pays in the next.
  bool GivesBack() const { return _givesBack; }
  // How it takes something from whom it names, as in "Picker/Eats"; empty for all who take nothing.
  const std::string& Takes() const { return _takes; }
  // Meant to be eaten: its eater is its friend.
  bool IsFood() const { return _isFood; }
  // Any symbol that bears a number is its friend.
  bool LikesNumbers() const { return _likesNumbers; }
  // Asking for it would use up one of the run's random numbers.
  bool HasRandomWorth() const { return _hasRandomWorth; }
  // What it is worth, or counts, follows from the toll, and between runs there is none.
  bool GoesByTheToll() const { return _goesByTheToll; }

  // It acts only while no cell is empty.
  bool NeedsAFullBoard() const { return _needsAFullBoard; }

  bool NamesAnybody() const { return !_synergiesWith.IsEmpty(); }
  // For the loader: those that content doesn't tell of, by their files.
  const std::vector<std::string>& AuthoredSynergies() const { return _synergies; }
  void AddSynergy(const platform::Guid& entityId) { _synergiesWith.Add(entityId); }

  static void Describe(platform::Description<SymbolAsset>& type);

 private:
  std::string GetEntityTypeName() const override { return "Slot"; }
  std::string GetEntityTermBaseNoCache() const override;
  platform::Guid GetReplacedComponentId(const platform::Guid& componentId) const override;

  bool _isCurse = false;
  bool _isAsleep = false;
  bool _givesBack = false;
  bool _hasRandomWorth = false;
  bool _goesByTheToll = false;
  std::string _takes;
  bool _isFood = false;
  bool _likesNumbers = false;
  bool _needsAFullBoard = false;
  std::vector<std::string> _synergies;
  platform::OrderedSet<platform::Guid> _synergiesWith;
};

// How an item looks, wherever it is shown: villains have a rim of sealing wax, and upgraded symbols a golden one,
// unless their charm has a tint of its own.
std::string TintOf(const IBaseEntityAsset& item, bool isUpgraded, platform::Ptr<const EntityBoosterAsset> booster);

}  // namespace client
