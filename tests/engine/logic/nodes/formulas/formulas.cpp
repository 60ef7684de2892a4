/*
 * Checks the formulas that turn a whole number, such as a level, into an int, long or float. Text
 * writes a formula as JSON with its type name, Read parses that into the interface for the wanted
 * output type, and Outputs feeds it a list of inputs. The tests therefore cover the type names and
 * member names used in content along with the arithmetic. Formulas can hold other formulas, which
 * is done by placing one Text result inside the members of another.
 */
#include "engine/foundations/game_container.h"
#include "engine/logic/nodes/formulas/piecewise_formulas.h"
#include "platform/core/json.h"
#include "tests/support/recorded_checks.h"

namespace engine {

namespace {

using testing::ElementsAre;

// A formula as content writes it.
std::string Text(const std::string& kind, const std::string& members = "") {
  return R"({"$type": "Varnhold.GameLogic.Logic.Formulas.)" + kind + R"(, Varnhold.GameLogic")" +
         (members.empty() ? "" : ", ") + members + "}";
}

// T is the output type and has to be the one the named formula produces, as the JSON is read into
// the interface for exactly that type.
template <class T = std::int32_t>
platform::Ref<const IUnaryIntFormula<T>> Read(const std::string& kind, const std::string& members) {
  platform::Ref<const IUnaryIntFormula<T>> formula;
  EXPECT_TRUE(platform::ReadJson(Text(kind, members), formula).empty()) << kind;
  return formula;
}

template <class T = std::int32_t>
std::vector<T> Outputs(const std::string& kind, const std::string& members, std::vector<std::int32_t> inputs) {
  const auto formula = Read<T>(kind, members);
  std::vector<T> outputs;
  for (const std::int32_t input : inputs) outputs.push_back(formula->GetFormulaOutput(input));
  return outputs;
}

// Linear output is BaseValue + input * IncreasePerLevel, so 3 gives 10 + 15 = 25 and 20 gives 110,
// which is cut to 100. A negative result is taken for an overflow and also becomes the cap: -3
// would give -5 but yields 100. The same goes for 500,000,000, whose product doesn't fit an int.
TEST(Formulas, GrowUpToTheirCapAndTakeAnOverflowForIt) {
  const std::string linear = R"("BaseValue": 10, "IncreasePerLevel": 5, "MaxValue": 100)";
  EXPECT_THAT(Outputs("LinearIntFormulaByUnaryInt", linear, {0, 3, 20, -3, 500'000'000}),
              ElementsAre(10, 25, 100, 100, 100));
  EXPECT_THAT(Outputs<float>("LinearFloatFormulaByUnaryInt", linear, {3, 20}), ElementsAre(25, 100));

  const std::string exponential = R"("BaseValue": 100, "ExponentiationBase": 1.5, "MaxValue": 1000)";
  // 100 * 1.5^3 is 337.5 and loses its fraction in the int formula, while the float formula keeps
  // it. The power for 5000 is beyond even a double and still has to end at the cap.
  EXPECT_THAT(Outputs("ExponentialIntFormulaByUnaryInt", exponential, {2, 3, 60, 5000}),
              ElementsAre(225, 337, 1000, 1000));
  EXPECT_THAT(Outputs<float>("ExponentialFloatFormulaByUnaryInt", exponential, {3, 5000}), ElementsAre(337.5f, 1000));
  // 2^32 shows that the long formula isn't squeezed through an int, and 2^70, too large for 64
  // bits, gives the cap.
  EXPECT_THAT(Outputs<std::int64_t>("ExponentialLongFormulaByUnaryInt",
                                    R"("BaseValue": 1, "ExponentiationBase": 2, "MaxValue": 9000000000)", {32, 70}),
              ElementsAre(4'294'967'296, 9'000'000'000));
}

// The result is rounded down to a multiple of Rounding and then raised to at least the step and
// the base value. With a step of 10, an input of 1 gives 3, then 0, then 10, and 9 gives 27, then
// 20. With a base of 14, 17 goes to 10 and back up to 14. The step even wins over a MaxValue of 5.
TEST(Formulas, RoundDownButNotBelowTheStepOrTheBaseValue) {
  const auto rounded = [](const std::string& members) {
    return Outputs("LinearIntFormulaByUnaryInt", R"("IncreasePerLevel": 3, "Rounding": 10, )" + members, {1, 9});
  };
  EXPECT_THAT(rounded(R"("MaxValue": 100)"), ElementsAre(10, 20));
  EXPECT_THAT(rounded(R"("MaxValue": 100, "BaseValue": 14)"), ElementsAre(14, 40));
  EXPECT_THAT(rounded(R"("MaxValue": 5)"), ElementsAre(10, 10));
}

// A segment's formula receives the distance from the segment's start: 9 falls in the one that
// starts at 5, so it gets 4 and returns 104. For 3, which is below the starts, the input is passed
// on unshifted, and 200 + 3 gives 203.
TEST(Formulas, SegmentsCountFromTheirStart) {
  const auto from = [](int start, int base) {
    return R"({"StartOfSegment": )" + std::to_string(start) + R"(, "Formula": )" +
           Text("LinearIntFormulaByUnaryInt",
                R"("IncreasePerLevel": 1, "MaxValue": 999, "BaseValue": )" + std::to_string(base)) +
           "}";
  };
  // If two segments have the same start, the first one counts. Below all starts, the last one counts.
  const std::string segments = R"("Segments": [)" + from(10, 300) + ", " + from(5, 100) + ", " + from(5, 200) + "]";
  EXPECT_THAT(Outputs("SegmentedFormulaByUnaryInt", segments, {3, 5, 9, 10, 25}), ElementsAre(203, 100, 104, 300, 315));
  EXPECT_THAT(Outputs<std::int64_t>("Long.SegmentedLongFormulaByUnaryInt", segments, {25}), ElementsAre(315));
  // Without segments there is no formula to fall back on, so asking throws.
  EXPECT_THROW(SegmentedFormulaByUnaryInt().GetFormulaOutput(0), platform::Exception);
}

// The input is rounded to a multiple of BatchSize. With batches of 4, RoundClosest sends 5 to 4,
// while 6 lies midway and goes up to 8. The plus sign in the type name marks a nested type.
TEST(Formulas, BatchesRoundTheInput) {
  const auto batched = [](const std::string& way) {
    const std::string kind = "Int.BatchedIntFormulaByUnaryInt";
    return Outputs(kind, R"("BatchSize": 4, "BatchType": )" + Text(kind + "+" + way), {4, 5, 6});
  };
  EXPECT_THAT(batched("RoundDown"), ElementsAre(4, 4, 4));
  EXPECT_THAT(batched("RoundUp"), ElementsAre(4, 8, 8));
  EXPECT_THAT(batched("RoundClosest"), ElementsAre(4, 4, 8));
}

// The inner formula gives 2.5, 17.5 and about 1e10. Round takes halves to the even neighbour,
// hence 2 and 18, and what is too large for an int ends at the largest int.
TEST(Formulas, FractionsBecomeWholeNumbers) {
  const auto whole = [](const std::string& members) {
    const std::string inner =
        Text("LinearFloatFormulaByUnaryInt", R"("BaseValue": 2.5, "IncreasePerLevel": 5, "MaxValue": 1e20)");
    return Outputs("FloatToIntUnaryFormula", members + R"(, "Formula": )" + inner, {0, 3, 2'000'000'000});
  };
  EXPECT_THAT(whole(R"("RoundingType": "Floor")"), ElementsAre(2, 17, 2'147'483'647));
  EXPECT_THAT(whole(R"("RoundingType": "Ceil")"), ElementsAre(3, 18, 2'147'483'647));
  EXPECT_THAT(whole(R"("RoundingType": "Round")"), ElementsAre(2, 18, 2'147'483'647));
  // The clamp comes before the rounding to multiples, so the largest value is 2,147,483,645, the
  // last multiple of 5 that an int can hold.
  EXPECT_THAT(whole(R"("RoundingAmount": 5)"), ElementsAre(0, 15, 2'147'483'645));
  EXPECT_THROW(whole(R"("RoundingAmount": 0)"), platform::Exception);
}

// Integer division by zero, and the lowest int divided by -1, are undefined in C++ and can stop
// the whole process. The first has to surface as an exception, and the second has to pass without
// one.
TEST(Formulas, NoBatchSizeEndsTheProcess) {
  const std::string kind = "Int.BatchedIntFormulaByUnaryInt";
  EXPECT_THROW(Outputs(kind, R"("BatchSize": 0)", {1}), platform::Exception);
  EXPECT_NO_THROW(Outputs(kind, R"("BatchSize": -1)", {std::numeric_limits<std::int32_t>::min()}));
}

// BaseValue is left out and so is 0. The int formula accepts that, but the float formula demands a
// positive base, and both reject a negative increase.
TEST(Formulas, OnlyWholeOnesMayBeginAtZero) {
  DefaultGameContainer services;
  const std::string members = R"("MaxValue": 5, "IncreasePerLevel": -1)";
  EXPECT_THAT(ChecksFailedBy(*Read("LinearIntFormulaByUnaryInt", members), services),
              ElementsAre("IncreasePerLevel >= 0"));
  EXPECT_THAT(ChecksFailedBy(*Read<float>("LinearFloatFormulaByUnaryInt", members), services),
              ElementsAre("BaseValue > 0", "IncreasePerLevel >= 0"));
}

}  // namespace

}  // namespace engine
