// Small fully connected networks that judge a run and the outcomes of its next spin. Their weights are part of the
// program and constant, so any thread may use them. Seeds are chosen without them, by the closed form in
// score_selector.h.
//
// They are untrained: two neurons of the first layer weigh the inputs, and the hidden layers pass those two on.
#pragma once

#include <vector>

namespace engine {

class NeuralNetwork {
 public:
  struct Layer {
    std::vector<float> Weights;  // row after row: one for each neuron, with a column for each input
    std::vector<float> Biases;   // one for each neuron
  };

  explicit NeuralNetwork(std::vector<Layer> layers) : _layers(std::move(layers)) {}

  // From 0 to 1: the first neuron of the last layer.
  float ForwardPass(std::vector<float> inputs) const;

 private:
  std::vector<Layer> _layers;
};

// How hard a run may be made, by its stage ratio, balance ratio and stage spins ratio.
const NeuralNetwork& DifficultyNeuralNetwork();
// How welcome an outcome is, by the difficulty, the share of coins that is missing, and the outcome's ratio to them.
const NeuralNetwork& ScoreSelectorNeuralNetwork();

}  // namespace engine
