/*
 * Checks how possible gains are turned into choice weights, and the median and small neural
 * network behind that choice. One form of CalculateOptionWeights is given the difficulty alone,
 * the other a selector config as well. The median and the forward pass are tested by themselves,
 * against results worked out by hand.
 */
#include "engine/logic/difficulty/score_selector.h"

#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/logic/difficulty/neural_network.h"
#include "platform/core/exception.h"

namespace engine {

namespace {

using Gains = std::vector<std::int64_t>;

TEST(ScoreSelector, FavoursGainsNearTheTarget) {
  const struct {
    std::int64_t Missing;
    float Difficulty;
    Gains Results;
    std::vector<float> Weights;
  } cases[] = {
      {0, 0.5f, {0, 0, 0, 0}, {0.25f, 0.25f, 0.25f, 0.25f}},
      {0, 0.5f, {100, 1000}, {1, 0}},
      {100, -3, {79, 99, 124}, {0.031f, 0.623f, 0.346f}},  // when it is easy, too little is worse than too much
      {1000,
       1,
       {239, 299, 374},
       {0.346f, 0.623f, 0.031f}},  // when it is hard, it is the other way round, and the target is lower
      {0, 1, {1, 1, std::numeric_limits<std::int64_t>::max(), -7}, {0, 0, 0, 1}},
  };
  for (const auto& [missing, difficulty, results, weights] : cases) {
    // The expected weights are rounded to three decimals, hence the tolerance of 0.001.
    EXPECT_THAT(CalculateOptionWeights(missing, difficulty, results, 1),
                testing::Pointwise(testing::FloatNear(1e-3f), weights));
  }
}

TEST(ScoreSelector, WeighsByItsNetworkAlsoWhenASpinGainsNothing) {
  for (const std::int64_t missing : {0, 20}) {
    const auto weights = CalculateOptionWeights(DynamicDifficultyScoreSelectorConfig(), missing, 0.5f, 1, Gains{0, 5});
    EXPECT_GT(weights[0], weights[1]);
    EXPECT_FLOAT_EQ(weights[0] + weights[1], 1);
  }
}

TEST(ScoreSelector, FindsTheMedian) {
  Gains odd{5, 1, 3}, even{4, 1, 3, 2};
  // Both lists are unsorted. The even one has 2 and 3 in its middle, so the median 2.5 must not be
  // cut to an integer.
  EXPECT_EQ(CalcMedian(odd), 3);
  EXPECT_EQ(CalcMedian(even), 2.5f);
  EXPECT_THROW(CalcMedian({}), platform::ArgumentException);
}

TEST(NeuralNetwork, CutsHiddenNeuronsOffAtZeroAndSquashesTheLast) {
  // Weights run neuron by neuron. For the inputs 1 and 2 the hidden sums are 1 + 4 + 1 = 6 and -3
  // - 8 + 0 = -11, which is cut to 0. The output is -0.5 * 6 + 9 * 0 + 1 = -2, and the sigmoid of
  // that is 0.1192.
  const NeuralNetwork network({{.Weights = {1, 2, -3, -4}, .Biases = {1, 0}}, {.Weights = {-0.5f, 9}, .Biases = {1}}});
  EXPECT_FLOAT_EQ(network.ForwardPass({1, 2}), 0.11920292f);  // of -2

  EXPECT_LT(DifficultyNeuralNetwork().ForwardPass({0.5f, 0.1f, 0.9f}),
            DifficultyNeuralNetwork().ForwardPass({0.5f, 0.9f, 0.1f}));
}

}  // namespace

}  // namespace engine
