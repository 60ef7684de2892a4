/*
 * Compares a number of symbols with the places to fill, and finds words and colours for the
 * verdict. SetData stores the verdict and writes the window's text, and WarningColor reads what
 * was stored, so it gives the colour for Exact until SetData has been called.
 */
#include "client/ui/information/symbol_count_warning.h"

#include <cmath>

#include "client/ui/text/terms/run.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr float VeryFewSymbolsRelativeAmount = 0.2f;
constexpr float EnoughSymbolsRelativeAmount = 1.2f;

struct VerdictLook {
  Term Warning;
  const char* OnWater;
  const char* OnVellum;
};

VerdictLook LookOf(SymbolCountVerdict verdict) {
  using namespace ScriptLocalization::Code_SymbolCountWarningView;
  // Both extremes share one pair of colours, and both milder verdicts another, so only the words
  // tell too few from too many.
  const auto far = [](Term warning) { return VerdictLook{warning, "FF8A7AFF", "B02A3AFF"}; };
  const auto near = [](Term warning) { return VerdictLook{warning, "FFDC6AFF", "B8560CFF"}; };
  switch (verdict) {
    case SymbolCountVerdict::VeryLow:
      return far(Very_Low_Symbol_Count_Warning);
    case SymbolCountVerdict::Low:
      return near(Low_Symbols_Warning);
    case SymbolCountVerdict::Exact:
      return {Exacly_Symbol_Count_Warning, "A8E878FF", "35802FFF"};
    case SymbolCountVerdict::Over:
      return near(Over_Symbol_Count_Warning);
    case SymbolCountVerdict::FarOver:
      // Leaves the switch for the return below it, so that the function ends with a value on every
      // path.
      break;
  }
  return far(Alot_Over_Symbol_Count_Warning);
}

}  // namespace

// With 5 × 4 cells and no extra places, the limits are 4 and 24: up to 3 symbols are VeryLow, 4 to
// 19 Low, 20 Exact, 21 to 23 Over, and 24 or more FarOver.
SymbolCountVerdict JudgeSymbolCount(const SymbolCountWarningModel& model) {
  using enum SymbolCountVerdict;
  // Rounds to a whole number of symbols. With 3 places the upper limit is 3.6, rounded to 4, so a
  // fourth symbol is FarOver at once.
  const auto shareOfPlaces = [&model](float share) { return std::lrint(share * static_cast<float>(model.Places())); };
  if (model.SymbolCount < shareOfPlaces(VeryFewSymbolsRelativeAmount)) return VeryLow;
  if (model.SymbolCount < model.Places()) return Low;
  if (model.SymbolCount == model.Places()) return Exact;
  return model.SymbolCount < shareOfPlaces(EnoughSymbolsRelativeAmount) ? Over : FarOver;
}

void SymbolCountWarningController::Describe(Description<SymbolCountWarningController>& type) {
  type.Base<TaskWindow>().Members<&SymbolCountWarningController::_text>();
}

void SymbolCountWarningController::SetData(const SymbolCountWarningModel& model) {
  _verdict = JudgeSymbolCount(model);
  const VerdictLook look = LookOf(_verdict);
  _text->SetText(ScriptLocalization::Code_SymbolCountWarningView::Symbol_Count_Text_Format(
      look.OnVellum, model.SymbolCount, look.Warning(model.Places())));
}

std::string SymbolCountWarningController::WarningColor() const { return LookOf(_verdict).OnWater; }

}  // namespace client
