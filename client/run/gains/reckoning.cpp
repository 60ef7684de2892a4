/*
 * Tells step by step how a cell's own coins grew into what it paid. StepsOf reduces a payment to
 * its few telling changes, LayOut makes a tag for each, and TellSteps brings the tags in while the
 * sum climbs. Tell races this against a tap and then leaves the stage. The cell must have a
 * history, which HasMuchToTell checks, so it is the one to ask first.
 */
#include "client/run/gains/reckoning.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_machine.h"
#include "client/run/gains/gain_credits.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/ui/text/currency.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/scene/node_extensions.h"
#include "client/utils/time/game_time.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/animator.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

// The sign is written apart from the size, so 0 reads as +0. Sizes up to 9,999 are written in
// full, and from 10,000 on briefly.
std::string TextOf(std::int64_t added) {
  constexpr std::int64_t LeastToBeBrief = 10'000;
  const std::int64_t size = std::abs(added);
  return (added < 0 ? "−" : "+") + (size < LeastToBeBrief ? FormatNumber(size, "N0") : Briefly(size));
}

// StepsOf and TellSteps both go by this, or the deeds would not be matched to their steps.
Guid WhoseIs(const engine::Payment::Part& part) { return part.Before == Guid() ? part.By : part.Before; }

void Fetch(Node& picture, Vector2 from, float seconds) {
  // Read before the picture is moved, since this is the place it has to return to.
  const Vector2 place = picture.LocalPosition();
  picture.SetPosition(from);
  GameTime::UseGameTimeScale(TweenLocalPosition(picture, place, seconds)).SetEase(Ease::OutCubic);
}

}  // namespace

// Changes under a tenth aren't told, and of more than six the smallest are dropped, while the
// others keep their order.
auto Reckoning::StepsOf(const engine::Payment& payment) -> std::vector<Step> {
  constexpr std::size_t Most = 6;
  constexpr double LeastChange = 0.1;
  struct Change {
    Step Told;
    double Size = 0;  // as a share of what there was
  };
  std::vector<Change> changes;
  auto coins = static_cast<double>(payment.Own);
  const auto add = [&](const Guid& by, std::string factor, double after) {
    // Measured against what there was before, but at least against 1, so that starting from 0
    // doesn't divide by 0.
    const double size = std::abs(after - coins) / std::max(std::abs(coins), 1.0);
    // Moves on even if the change isn't told: from 100, a +5 is too small for a step, but the ×2
    // after it shows 210.
    coins = after;
    if (size >= LeastChange) changes.push_back({{by, std::move(factor), std::llround(coins)}, size});
  };
  for (const engine::Payment::Part& part : payment.Parts) {
    if (part.Multiplies) {
      add(WhoseIs(part), "×" + FormatNumber(part.Value, "0.##"), coins * part.Value);
    } else {
      add(WhoseIs(part), TextOf(std::llround(part.Value)), coins + part.Value);
    }
  }
  // The parts describe a single spin, so the stake multiplies their result last. Its empty Guid
  // stands for no item.
  if (payment.Stake > 1) add({}, "×" + std::to_string(payment.Stake), coins * payment.Stake);
  while (changes.size() > Most) changes.erase(std::ranges::min_element(changes, std::less(), &Change::Size));
  std::vector<Step> steps;
  for (const Change& change : changes) steps.push_back(change.Told);
  // The last step shows what was really paid, whatever rounding or untold changes have made of the
  // running sum.
  if (!steps.empty()) steps.back().Coins = payment.Coins;
  return steps;
}

engine::Payment Reckoning::PaymentIn(engine::SimpleVector2Int cell) const {
  const SpinContext::CellHistory history = _spins->GetHistory(cell).value();
  return engine::PaymentOf(*history.Cell, history.SpinAmountUsed);
}

// With 10 of its own, a cell has to pay at least 20. With nothing of its own, any positive pay
// passes that test, and the steps decide.
bool Reckoning::HasMuchToTell(engine::SimpleVector2Int cell) const {
  constexpr std::int64_t LeastGrowth = 2;
  if (!_spins->GetHistory(cell)) return false;
  const engine::Payment payment = PaymentIn(cell);
  return payment.Coins >= LeastGrowth * payment.Own && !StepsOf(payment).empty();
}

Task<> Reckoning::Tell(engine::SimpleVector2Int cell, bool isAtOnce) const {
  // The same tap ends the race here and is handed to TellSteps, which checks it to stop by itself.
  const Task<> tapped = WaitForAnyInput();
  GetNode().SetActive(true);
  co_await WhenAny({TellSteps(cell, isAtOnce, tapped), tapped});
  // Not waited for, so Tell is over before the node is hidden.
  if (!IsDestroyed()) Leave().Forget();
}

Task<> Reckoning::TellSteps(engine::SimpleVector2Int cell, bool isAtOnce, Task<> tapped) const {
  const engine::Payment payment = PaymentIn(cell);
  const std::vector<Step> steps = StepsOf(payment);
  const std::vector<Weak<platform::Animator>> tags = LayOut(steps);
  const Vector2 place = _slotMachine->GetSlotIndexPosition(cell);
  _payer->SetPicture(PictureOf(payment.Payer));
  _sum->SetAmount(payment.Own, /*cancelActiveTween=*/true);
  Fetch(_payer->GetNode(), place, _secondsBefore);
  co_await GameTime::DelayGameTime(_secondsBefore);

  // Asked again after each wait in the loop, before anything on the screen is touched.
  const auto isOver = [&] { return IsDestroyed() || tapped.IsCompleted(); };
  // A list of its own, from which deeds are struck once they are told.
  std::vector<engine::Deed> deeds = engine::DeedsIn(*_spins->GetHistory(cell)->Cell);
  const auto stepsInARow = static_cast<float>(isAtOnce ? 1 : steps.size());
  // Many steps share a fixed time: if one may take 1 s and all together 3 s, six get 0.5 s each.
  // Steps told at once count as one.
  const float secondsOfStep = std::min(_secondsOfStep, _secondsOfAllSteps / stepsInARow);
  for (std::size_t index = 0; index < steps.size(); ++index) {
    if (isOver()) co_return;
    const auto isMeant = [&](const engine::Deed& deed) { return WhoseIs(deed.Part) == steps[index].By; };
    const auto deed = std::ranges::find_if(deeds, isMeant);
    // Looked up before the deed is erased, which makes the iterator invalid. Without a known
    // actor, the picture comes from the cell itself.
    const auto actor = deed == deeds.end() ? std::nullopt : _credits->Find(deed->Actor);
    if (deed != deeds.end()) deeds.erase(deed);  // the next of its kind is another
    Fetch(*tags[index]->GetNode().Find("picture"), actor ? actor->Position : place, secondsOfStep);
    tags[index]->SetTrigger("Show");
    // When all come at once, only the last one waits and raises the sum, straight to the final
    // coins.
    if (isAtOnce && index + 1 < steps.size()) continue;
    co_await GameTime::DelayGameTime(secondsOfStep);
    if (isOver()) co_return;
    _animator->SetTrigger("Raise");
    // Steps beyond the last pitch repeat it. There has to be at least one pitch, as size() − 1
    // would wrap around on an empty list.
    _raiseSound.Play2D({.Pitch = _pitches[std::min(index, _pitches.size() - 1)]});
    _sum->TickTo(steps[index].Coins).Forget();
  }
  co_await GameTime::DelayGameTime(_secondsAfter);
}

// Tags of an earlier telling are cleared first. The result runs parallel to the steps, so both
// share an index.
std::vector<Weak<platform::Animator>> Reckoning::LayOut(const std::vector<Step>& steps) const {
  std::vector<Weak<platform::Animator>> tags;
  DestroyAllChildren(*_steps);
  for (const Step& step : steps) {
    platform::Animator& tag = _step.Instantiate(*_steps);
    tag.GetNode().Find("picture")->Get<Image>()->SetPicture(PictureOf(step.By));
    tag.GetNode().Find("factor")->Get<Label>()->SetText(step.Factor);
    tags.emplace_back(tag);
  }
  return tags;
}

// The node stays active until the animation has had its time, and may be destroyed meanwhile.
Task<> Reckoning::Leave() const {
  _animator->SetTrigger("Leave");
  co_await GameTime::DelayGameTime(_secondsToLeave);
  if (!IsDestroyed()) GetNode().SetActive(false);
}

// What has no picture gets that of a rule.
std::string Reckoning::PictureOf(const Guid& item) const {
  const std::string picture = _resources->PictureOf(item);
  return picture.empty() ? SpinPayer::OfARule : picture;
}

void Reckoning::Describe(Description<Reckoning>& type) {
  type.Members<&Reckoning::_payer, &Reckoning::_sum, &Reckoning::_animator, &Reckoning::_steps, &Reckoning::_step,
               &Reckoning::_raiseSound, &Reckoning::_pitches, &Reckoning::_secondsBefore, &Reckoning::_secondsOfStep,
               &Reckoning::_secondsOfAllSteps, &Reckoning::_secondsAfter, &Reckoning::_secondsToLeave>();
}

}  // namespace client
