// Actions that decide which symbols the player is offered next.
#pragma once

#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/entity_pick_proxy.h"
#include "engine/logic/nodes/actions/action.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

// Queues one more picker behind everything that the run is waiting for. Its options are drawn at once.
class AddEntityPickerAction final : public BaseAction {
 public:
  std::optional<EntityPickMetadataEditorProxy> PickMetadata;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddEntityPickerAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Replaces the ordinary picker after a coming spin.
class QueueSymbolPickerAction final : public BaseAction {
 public:
  std::optional<EntityPickMetadataEditorProxy> PickMetadata;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<QueueSymbolPickerAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Puts a booster on this many of the options that will be offered next.
class AddForcedBoostedSymbolPickerAction final : public BaseAction {
 public:
  platform::Ref<const IBoosterIdProvider> BoosterToAdd;  // evaluated for each option
  platform::Ref<const IValueProvider<std::int32_t>> AmountToAdd = Constant(1);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddForcedBoostedSymbolPickerAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Gives a certain rarity to this many of the options that will be offered next. Both values are evaluated again for
// each option.
class AddForcedRaritySymbolPickAction final : public BaseAction {
 public:
  platform::Ref<const IValueProvider<RarityType>> RarityToAdd;
  platform::Ref<const IValueProvider<float>> AmountToAdd = Constant(1.0f);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddForcedRaritySymbolPickAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

}  // namespace engine
