/*
 * Turns changes of the run's symbols into a list of transitions and presents that list. The
 * collector subscribes to the symbol map of the spin context and appends an entry for each change.
 * The controller takes such a list: one method lays out a tile per entry and starts the animations
 * at intervals, another writes a short text below. Both leave the list as it is, and tiles from an
 * earlier call are removed before new ones are laid out.
 */
#include "client/run/inventory/transitions.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/information_model.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"

namespace client {

using platform::Animator;
using platform::Image;
using platform::Node;
using platform::Vector2;
using enum SymbolTransitionAnimationType;

namespace {
constexpr Term Lost{"Items/Lost"};
}  // namespace

InventoryTransitionCollector::InventoryTransitionCollector(const SpinContext& spinContext) {
  const SpinContext::SymbolMap& symbols = spinContext.Symbols();
  const auto added = [this](const auto& entry) { _transitions.push_back({entry.Value, AddedToInventory}); };
  const auto removed = [this](const auto& entry) { _transitions.push_back({entry.Value, RemovedFromInventory}); };
  // A replacement is recorded as two entries, the old symbol leaving before the new one enters, so
  // one change yields two tiles.
  const auto replaced = [this](const auto& entry) {
    _transitions.push_back({entry.OldValue, RemovedFromInventory});
    _transitions.push_back({entry.NewValue, AddedToInventory});
  };
  // The handlers write to _transitions through `this`. _subscriptions is declared after that list
  // and therefore destroyed before it, so no handler can outlive the list.
  symbols.ObserveAdd().Subscribe(added).AddTo(_subscriptions);
  symbols.ObserveRemove().Subscribe(removed).AddTo(_subscriptions);
  symbols.ObserveReplace().Subscribe(replaced).AddTo(_subscriptions);
}

// Takes the list by value because the coroutine still reads it after its waits, when the caller's
// list may be gone.
platform::Task<> InventorySymbolsTransitionAnimationController::PlayAnimations(
    std::vector<SymbolTransitionAnimationModel> transitions, float secondsBetween) {
  // Must come before the tiles are made, since it destroys all children of the area they are put
  // into.
  MakeRoomFor(transitions.size());
  // Creates all views before the first one plays, so that they don't move when another is added.
  std::vector<platform::Weak<Animator>> visuals;
  for (const auto& transition : transitions) {
    visuals.emplace_back(MakeVisual(transition.SymbolInstance).Get<Animator>());
  }
  std::vector<platform::Task<>> playing;
  bool hasCelebrated = false;
  for (std::size_t i = 0; i < transitions.size(); ++i) {
    Animator& visual = *visuals[i];
    // The fanfare for precious symbols plays only once.
    const bool isPrecious = !hasCelebrated && transitions[i].SymbolInstance->Asset.Rarity() >= engine::RarityType::Epic;
    // Once set, this stays true for the rest of the call. With two Epic symbols, the first gets
    // IsPrecious true and the second false. Symbols that leave count too.
    hasCelebrated |= isPrecious;
    visual.SetBool("IsPrecious", isPrecious);
    visual.SetTrigger(transitions[i].AnimationType == AddedToInventory ? "PlayAddAnimation" : "PlayRemoveAnimation");
    _bag->SetTrigger("PlayScaleAnimation");
    // Collected rather than awaited here, so that the next symbol can start while this one is
    // still playing.
    playing.push_back(GetAwaitableFinishState(visual)->GetTaskPostLastUpdate(visual.GetNode()));
    co_await DelaySeconds(secondsBetween, DestroyToken());
  }
  // The task finishes only when the last animation has, not when the last one has started.
  co_await platform::WhenAll(std::move(playing));
}

// Chooses the number of columns with which the symbols are largest.
void InventorySymbolsTransitionAnimationController::MakeRoomFor(std::size_t count) const {
  // Tries each column count and keeps the largest scale, capped at 1.5. Five symbols with cells of
  // 100 by 100 in a room of 400 by 300: 1 column gives 0.6, 2 give 1, 3 give 1.33, 4 give 1 and 5
  // give 0.8, so 3 columns win. With no symbols the scale is 0.
  constexpr float LargestScale = 1.5f;
  DestroyAllChildrenNow(*_symbolsArea);
  platform::SettleLayout();  // the area may have become visible just now
  const Vector2 room = GetNode().Size();
  float scale = 0;
  for (std::size_t columns = 1; columns <= count; ++columns) {
    // Rounds up, so that a partly filled row gets its full height: 5 symbols in 3 columns need 7 /
    // 3 = 2 rows.
    const std::size_t rows = (count + columns - 1) / columns;
    const Vector2 size = _cell * Vector2(static_cast<float>(columns), static_cast<float>(rows));
    const float fitting = std::min({LargestScale, room.X / size.X, room.Y / size.Y});
    // On a tie the smaller number of columns stays.
    if (fitting <= scale) continue;
    scale = fitting;
    _symbolsArea->SetSize(size);
  }
  _symbolsArea->SetLocalScale({scale, scale, 1});
}

void InventorySymbolsTransitionAnimationController::Explain(
    const std::vector<SymbolTransitionAnimationModel>& transitions) const {
  constexpr std::size_t MostKinds = 2;  // players wouldn't read longer texts
  std::vector<std::string> lost, effects;
  const auto add = [](std::vector<std::string>& texts, std::string text) {
    // Compares the finished texts, so two symbols with the same name or effect take up one place
    // in the limit.
    if (std::ranges::count(texts, text) == 0) texts.push_back(std::move(text));
  };
  for (const auto& [symbol, type] : transitions) {
    const std::string name = symbol->Asset.Name();
    if (type == RemovedFromInventory) {
      add(lost, name);
    } else {
      add(effects, _needs->Descriptions.TellOf(symbol->Asset, symbol->IsUpgraded).Text);
    }
  }
  // Too many effects are dropped altogether rather than cut to the first two. Lost names are
  // judged separately: three lost symbols and one new one leave just the effect of the new one.
  if (effects.size() > MostKinds) effects.clear();
  if (!lost.empty() && lost.size() <= MostKinds)
    effects.insert(effects.begin(), Lost(fmt::format("{}", fmt::join(lost, ", "))));
  // Without words, the height and the description keep their present state.
  if (effects.empty()) return;
  GetNode().Get<platform::LayoutElement>()->SetPreferredHeight(_heightAboveWords);
  _description->GetNode().SetActive(true);
  _description->SetText(fmt::format("{}", fmt::join(effects, "\n")));
}

Node& InventorySymbolsTransitionAnimationController::MakeVisual(platform::Ref<const SymbolInstance> instance) {
  const SymbolInstance& symbol = *instance;
  Node& visual = _visual.Instantiate(*_symbolsArea);
  // Stays null for a symbol without a booster. The tint is still computed then, and the booster's
  // picture is switched off.
  const platform::Ptr<const EntityBoosterAsset> charm =
      symbol.BoosterId ? _needs->Resources.GetBooster(*symbol.BoosterId) : nullptr;
  visual.Find("image")->Get<Image>()->SetPicture(symbol.Asset.Sprite());
  visual.Find("image")->Get<Image>()->SetTint(TintOf(symbol.Asset, symbol.IsUpgraded, charm));
  visual.Find("frame")->Get<Image>()->SetPicture("rarity." + ColourOf(symbol.Asset.Rarity()));
  visual.Find("name")->Get<platform::Label>()->SetText(symbol.Asset.Name());
  visual.Find("upgraded")->SetActive(symbol.IsUpgraded);
  Node& booster = *visual.Find("booster");
  booster.SetActive(static_cast<bool>(charm));
  if (charm) booster.Get<Image>()->SetPicture(charm->Icon());
  // Captures the shared instance and not the local reference, because a tap can come long after
  // this method has returned.
  const auto tellAll = [this, instance] {
    ShowEntityInfoPopup(_needs->Scenes,
                        _needs->Information.Create(EntityUIOptionModel{OptionalEntityInstance(instance)}))
        .Forget();
  };
  visual.Find("tile")->Get<platform::Button>()->Clicked.Add(tellAll).AddTo(UntilDestroyed());
  return visual;
}

void InventorySymbolsTransitionAnimationController::Describe(
    platform::Description<InventorySymbolsTransitionAnimationController>& type) {
  using Controller = InventorySymbolsTransitionAnimationController;
  // _needs isn't listed, as it arrives through Inject.
  type.Members<&Controller::_bag, &Controller::_symbolsArea, &Controller::_description, &Controller::_cell,
               &Controller::_heightAboveWords, &Controller::_visual>();
}

}  // namespace client
