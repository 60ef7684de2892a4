// A symbol on the board: its picture or idle animation, its booster's decoration, and the mark of an upgrade.
#pragma once

#include <optional>

#include "client/run/items/base_item.h"
#include "engine/model/primitives/vector2.h"

namespace platform {
class CanvasGroup;
}

namespace client {

class SymbolInstance;
class VarnholdResourceProvider;

class SlotItem final : public BaseItem {
 public:
  // Items and their effects are authored for the cell of a small board, and scaled to the one that they are in.
  static constexpr float LocalCornersWidthWhen3X3 = 360;

  void Inject(const VarnholdResourceProvider& resourceProvider) { _resourceProvider = resourceProvider; }

  const client::SymbolInstance& SymbolInstance() const;
  // The same symbol with other data, or as another kind.
  void UpdateFromNewType(platform::Ref<const client::SymbolInstance> symbolInstance);

  // The cell that it was last put into; empty for one that isn't on the board.
  std::optional<engine::SimpleVector2Int> Coordinate() const { return _coordinate; }
  void SetCoordinate(engine::SimpleVector2Int coordinate) { _coordinate = coordinate; }
  bool IsInReel() const;
  float GetApproximateScaleChangeFrom3x3Board() const;

  // Absent for a symbol that is only a picture.
  platform::Ptr<platform::Node> IdleContainer() const;
  void SetIdleAnimationActive(bool isActive) const { _symbolIdleAnimationContainer->SetActive(isActive); }
  // With its marks.
  platform::Task<> FadeTo(float opacity, float seconds) const;
  // In real seconds.
  platform::Task<> FadeOutEffect(float fadeTime);
  platform::Hold Hide();

  void Reset() override;
  void OnDespawned() override;
  // It goes back to its pool, and so leaves its cell.
  platform::Event<> Despawned;

  static void Describe(platform::Description<SlotItem>& type);

 private:
  platform::Task<> ShowInformation(IBoardInformation& information) override;
  void ShowDecorations();

  platform::Weak<platform::CanvasGroup> _group;
  platform::Weak<platform::Node> _boosterViewHolder;
  platform::Weak<platform::Node> _symbolIdleAnimationContainer;
  platform::Weak<platform::Node> _upgradedIndicator;

  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
  std::optional<engine::SimpleVector2Int> _coordinate;
};

// Stands in for a symbol in an animation that acts on an empty cell.
class EmptySlotItem final : public platform::Component {
 public:
  platform::Animator& Animator() const { return *_animator; }

  static void Describe(platform::Description<EmptySlotItem>& type);

 private:
  platform::Weak<platform::Animator> _animator;
};

}  // namespace client
