#include "tests/content/cards/sums.h"

namespace engine::cards {

double ForEachStageReached(const Sums& sums, double number) { return number * (sums.StagesCleared + 1); }
double Grown(const Sums& sums, double worth) { return std::floor(worth * std::pow(1.2, sums.StagesCleared) + 1e-4); }

Effect Multiplies(Where where, std::string_view what, Numbers factor) {
  return [=](Sums& sums, int me, int level) {
    for (const int at : sums.Find(me, where, what)) sums.Multiply(at, factor.At(level));
  };
}
Effect EarnsForEach(Where where, std::string_view what, Numbers coins) {
  return [=](Sums& sums, int me, int level) {
    sums.Pay(me, coins.At(level) * static_cast<double>(sums.Find(me, where, what).size()));
  };
}
Effect PaysByStage(Where where, std::string_view what, double coins) {
  return [=](Sums& sums, int me, int level) {
    for (const int at : sums.Find(me, where, what)) sums.Pay(at, ForEachStageReached(sums, coins * (level + 1)));
  };
}
Effect EarnsByStageForEach(Where where, std::string_view what) {
  return [=](Sums& sums, int me, int level) {
    const auto found = static_cast<double>(sums.Find(me, where, what).size());
    sums.Pay(me, ForEachStageReached(sums, (level + 1) * found));
  };
}
Effect PaysOtherKinds(std::string_view what, double coins) {
  return [=](Sums& sums, int me, int level) {
    for (const int at : sums.Find(me, Anywhere, what)) {
      if (sums[at].Symbol != sums[me].Symbol) sums.Pay(at, ForEachStageReached(sums, coins * (level + 1)));
    }
  };
}
Effect Both(Effect first, Effect second) {
  return [=](Sums& sums, int me, int level) {
    first(sums, me, level);
    second(sums, me, level);
  };
}

Effect Rolls(Numbers highest, Numbers share) {
  return [=](Sums& sums, int me, int level) {
    const bool isLowest = sums.IsLowest && sums.FindAll("Dice Sharp").empty();
    const double roll = isLowest ? 1 : highest.At(level);
    sums.BeWorth(me, ForEachStageReached(sums, 1));
    sums.Pay(me, roll);
    if (!sums.Relics.contains("Dice Cup")) return;
    for (const int at : sums.Find(me, Near, "cell")) sums.Multiply(at, share.At(level) * roll);
  };
}

}  // namespace engine::cards
