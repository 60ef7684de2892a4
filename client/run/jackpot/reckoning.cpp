#include "client/run/jackpot/reckoning.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/ui/text/currency.h"
#include "client/utils/scene/node_extensions.h"
#include "client/utils/time/game_time.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

std::string TextOf(std::int64_t added) {
  constexpr std::int64_t LeastToBeBrief = 10'000;
  const std::int64_t size = std::abs(added);
  return (added < 0 ? "−" : "+") + (size < LeastToBeBrief ? FormatNumber(size, "N0") : Briefly(size));
}

}  // namespace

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
    const double size = std::abs(after - coins) / std::max(std::abs(coins), 1.0);
    coins = after;
    if (size >= LeastChange) changes.push_back({{by, std::move(factor), std::llround(coins)}, size});
  };
  for (const engine::Payment::Part& part : payment.Parts) {
    const Guid by = part.Before == Guid() ? part.By : part.Before;
    if (part.Multiplies) {
      add(by, "×" + FormatNumber(part.Value, "0.##"), coins * part.Value);
    } else {
      add(by, TextOf(std::llround(part.Value)), coins + part.Value);
    }
  }
  if (payment.Stake > 1) add({}, "×" + std::to_string(payment.Stake), coins * payment.Stake);
  while (changes.size() > Most) changes.erase(std::ranges::min_element(changes, std::less(), &Change::Size));
  std::vector<Step> steps;
  for (const Change& change : changes) steps.push_back(change.Told);
  if (!steps.empty()) steps.back().Coins = payment.Coins;
  return steps;
}

Task<> Reckoning::Tell(engine::Payment payment, Task<> left) const {
  const auto pictureOf = [this](const Guid& item) {
    const std::string picture = _resources->PictureOf(item);
    return picture.empty() ? SpinPayer::OfARule : picture;
  };
  const std::vector<Step> steps = StepsOf(payment);
  _payer->SetPicture(pictureOf(payment.Payer));
  _sum->SetAmount(payment.Own, /*cancelActiveTween=*/true);
  DestroyAllChildren(*_steps);
  std::vector<Weak<platform::Animator>> shown;
  for (const Step& step : steps) {
    platform::Animator& told = _step.Instantiate(*_steps);
    told.GetNode().Find("picture")->Get<Image>()->SetPicture(pictureOf(step.By));
    told.GetNode().Find("factor")->Get<Label>()->SetText(step.Factor);
    shown.emplace_back(told);
  }
  const float secondsOfStep = std::min(_secondsOfStep, _secondsOfAllSteps / static_cast<float>(steps.size()));
  co_await GameTime::DelayGameTime(_secondsBefore);
  for (std::size_t index = 0; index < steps.size(); ++index) {
    if (IsDestroyed() || left.IsCompleted()) co_return;
    shown[index]->SetTrigger("Show");
    _animator->SetTrigger("Raise");
    _raiseSound.Play2D({.Pitch = _pitches[std::min(index, _pitches.size() - 1)]});
    _sum->TickTo(steps[index].Coins).Forget();
    co_await GameTime::DelayGameTime(secondsOfStep);
  }
  co_await GameTime::DelayGameTime(_secondsAfter);
}

void Reckoning::Describe(Description<Reckoning>& type) {
  type.Members<&Reckoning::_payer, &Reckoning::_sum, &Reckoning::_animator, &Reckoning::_steps, &Reckoning::_step,
               &Reckoning::_raiseSound, &Reckoning::_pitches, &Reckoning::_secondsBefore, &Reckoning::_secondsOfStep,
               &Reckoning::_secondsOfAllSteps, &Reckoning::_secondsAfter>();
}

}  // namespace client
