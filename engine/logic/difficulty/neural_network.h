// Small fully connected networks that judge a run and the outcomes of its next spin. Their weights are constants in the
// program, so any thread may use them. The game doesn't choose seeds with them: it uses the formula in
// score_selector.h.
//
// The networks are untrained: two neurons of the first layer weigh the inputs, and the hidden layers pass those two on.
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

  // The result is the first neuron of the last layer, from 0 to 1.
  float ForwardPass(std::vector<float> inputs) const;

 private:
  std::vector<Layer> _layers;
};

// Judges how hard a run may be made. Inputs: its stage ratio, balance ratio and stage spins ratio.
const NeuralNetwork& DifficultyNeuralNetwork();
// Judges how well an outcome suits the run. Inputs: the difficulty, the share of coins that is missing, and the
// outcome's ratio to the missing coins.
const NeuralNetwork& ScoreSelectorNeuralNetwork();

}  // namespace engine
