// Builders for pickers that code sets up. Build() fills in everything that depends on the run: the pools, the luck, and
// chances that were not set.
//
//   const auto picker =
//       EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(3).WithIsSkippable(false).Build(context);
//   game.InputQueue.AddNewInputState(pickerFactory.Create(context, picker), false);
#pragma once

#include "engine/contracts/scripted_picks.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

class IGameContext;
struct EntityPickMetadataEditorProxy;

// By default, pickers can be skipped and rerolled, and offer no duplicates.
template <class Metadata, class Builder>
class BasePickEventMetadataBuilder {
 public:
  Builder& WithPredeterminedEntityIds(std::vector<platform::Guid> ids) {
    return Set(_picker.PredeterminedEntityIds, std::move(ids));
  }
  Builder& WithSourceType(SourceType sourceType) { return Set(_picker.SourceType, sourceType); }
  Builder& WithMinimumPickRarity(std::optional<RarityType> rarity) { return Set(_picker.MinimumPickRarity, rarity); }
  Builder& WithForceRarities(std::vector<RarityType> rarities) {
    return Set(_picker.ForceRarities, std::move(rarities));
  }
  Builder& WithIsSkippable(bool isSkippable) { return Set(_picker.IsSkippable, isSkippable); }
  Builder& WithIsRerollable(bool isRerollable) { return Set(_picker.IsRerollable, isRerollable); }
  Builder& WithAllowDuplicates(bool allowDuplicates) { return Set(_picker.AllowDuplicates, allowDuplicates); }
  // An empty list means the base chances from the configuration.
  Builder& WithRarityGenerator(WeightedRarities chances) {
    return Set(_picker.RarityChanceGenerator, std::move(chances));
  }

 protected:
  explicit BasePickEventMetadataBuilder(std::int32_t totalPickAmount) {
    _picker.TotalPickAmount = totalPickAmount;
    _picker.IsSkippable = true;
    _picker.IsRerollable = true;
  }

  template <class Setting, class Value>
  Builder& Set(Setting& setting, Value value) {
    setting = std::move(value);
    return static_cast<Builder&>(*this);
  }

  Metadata _picker;
};

class SymbolPickEventMetadataBuilder final
    : public BasePickEventMetadataBuilder<SymbolPickEventMetadata, SymbolPickEventMetadataBuilder> {
 public:
  using Builder = SymbolPickEventMetadataBuilder;

  explicit SymbolPickEventMetadataBuilder(std::int32_t totalPickAmount)
      : BasePickEventMetadataBuilder(totalPickAmount) {}

  Builder& WithForceUpgraded(std::int32_t amount) { return Set(_picker.ForceUpgraded, amount); }
  Builder& WithUpgradeChance(float chance) { return Set(_upgradeChance, chance); }
  Builder& WithForceBoosterIds(std::vector<platform::Guid> ids) {
    return Set(_picker.ForcedBoosterIds, std::move(ids));
  }
  // Build() keeps only the ids that the run may be offered.
  Builder& WithEntityPool(std::vector<platform::Guid> ids) { return Set(_entityPool, std::move(ids)); }
  // These ids are not filtered.
  Builder& WithFallbackEntityPool(std::vector<platform::Guid> ids) { return Set(_fallbackEntityPool, std::move(ids)); }

  platform::Ref<SymbolPickEventMetadata> Build(const IGameContext& context) const;

 private:
  std::optional<float> _upgradeChance;
  // If a pool is not set, it contains all symbols that the run may be offered.
  std::optional<std::vector<platform::Guid>> _entityPool;
  std::optional<std::vector<platform::Guid>> _fallbackEntityPool;
};

class RelicPickEventMetadataBuilder final
    : public BasePickEventMetadataBuilder<RelicPickEventMetadata, RelicPickEventMetadataBuilder> {
 public:
  RelicPickEventMetadataBuilder(std::int32_t totalPickAmount, bool isHeroRelicPicker)
      : BasePickEventMetadataBuilder(totalPickAmount) {
    _picker.IsHeroRelicPicker = isHeroRelicPicker;
  }

  platform::Ref<RelicPickEventMetadata> Build(const IGameContext& context) const;
};

struct EntityPickEventMetadataBuilderFactory {
  static SymbolPickEventMetadataBuilder CreateSymbolPicker(std::int32_t totalPickAmount) {
    return SymbolPickEventMetadataBuilder(totalPickAmount);
  }
  static RelicPickEventMetadataBuilder CreateRelicPicker(std::int32_t totalPickAmount, bool isHeroSpecific) {
    return {totalPickAmount, isHeroSpecific};
  }
  // Builds the picker that content describes. Throws if predetermined positions don't count from 0 without gaps.
  static SymbolPickEventMetadataBuilder FromProxy(const EntityPickMetadataEditorProxy& proxy,
                                                  const IGameContext& context);
};

// Lets an item replace one of the symbol pickers that follow the spins.
class ISymbolPickerQueue {
 public:
  virtual ~ISymbolPickerQueue() = default;
  virtual void Enqueue(const IGameContext& context, const SymbolPickEventMetadataBuilder& picker) const = 0;
};

class SymbolPickerQueue final : public ISymbolPickerQueue {
 public:
  void Enqueue(const IGameContext& context, const SymbolPickEventMetadataBuilder& picker) const override;
};

class ScriptedPickBuilder final : public IScriptedPickBuilder {
 public:
  platform::Ref<const EntityPickEventMetadata> Build(const EntityPickMetadataEditorProxy& proxy,
                                                     const IGameContext& context) override {
    return EntityPickEventMetadataBuilderFactory::FromProxy(proxy, context).Build(context);
  }
};

}  // namespace engine
