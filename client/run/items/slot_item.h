// The view of a symbol: its picture or idle animation, the decoration of its booster, and the mark of an upgrade.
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
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };

  // Symbols and their effects are authored for the cells of a 3 by 3 board, which are this wide, and scaled to the
  // present cells.
  static constexpr float LocalCornersWidthWhen3X3 = 360;

  void Inject(const Needs& needs) { _needs = needs; }

  const client::SymbolInstance& SymbolInstance() const;
  // Shows new data of the same symbol, or what the symbol has become.
  void UpdateFromNewType(platform::Ref<const client::SymbolInstance> symbolInstance);

  // The cell into which it was last put. Empty if it isn't on the board.
  std::optional<engine::SimpleVector2Int> Coordinate() const { return _coordinate; }
  void SetCoordinate(engine::SimpleVector2Int coordinate) { _coordinate = coordinate; }
  bool IsInReel() const;
  float GetApproximateScaleChangeFrom3x3Board() const;

  // Absent if the symbol has only a picture and no idle animation.
  platform::Ptr<platform::Node> IdleContainer() const;
  void SetIdleAnimationActive(bool isActive) const { _symbolIdleAnimationContainer->SetActive(isActive); }
  // Fades the symbol with its marks. Takes real seconds.
  platform::Task<> FadeOutEffect(float fadeTime);
  platform::Hold Hide();

  void Reset() override;
  void OnDespawned() override;
  // Raised when the view returns to its pool. Its cell then lets go of it.
  platform::Event<> Despawned;

  static void Describe(platform::Description<SlotItem>& type);

 private:
  platform::Task<> ShowInformation(IBoardInformation& information) override;
  void ShowDecorations();

  platform::Weak<platform::CanvasGroup> _group;
  platform::Weak<platform::Node> _boosterViewHolder;
  platform::Weak<platform::Node> _symbolIdleAnimationContainer;
  platform::Weak<platform::Node> _upgradedIndicator;

  platform::Late<Needs> _needs;
  std::optional<engine::SimpleVector2Int> _coordinate;
};

// Takes the place of a symbol in animations that act on an empty cell.
class EmptySlotItem final : public platform::Component {
 public:
  platform::Animator& Animator() const { return *_animator; }

  static void Describe(platform::Description<EmptySlotItem>& type);

 private:
  platform::Weak<platform::Animator> _animator;
};

}  // namespace client
