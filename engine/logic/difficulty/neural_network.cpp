/*
 * Builds and evaluates fully connected networks from short lists of weights. Each layer's outputs
 * become the next one's inputs, with ReLU in between and Sigmoid after the last layer. Both
 * networks are built on first use and only read afterwards.
 */
#include "engine/logic/difficulty/neural_network.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

using Layer = NeuralNetwork::Layer;

constexpr std::size_t Inputs = 3;
constexpr std::size_t Width = 32;

float ReLU(float x) { return std::max(0.0f, x); }
float Sigmoid(double x) { return static_cast<float>(1 / (std::exp(-x) + 1)); }

// The length of a row is taken from the number of inputs: with 3 inputs, neuron 1 uses weights 3
// to 5. A different number of inputs would shift the rows, so it must fit the layer.
std::vector<float> ApplyLayer(const std::vector<float>& inputs, const Layer& layer) {
  std::vector<float> outputs(layer.Biases.size());
  for (std::size_t i = 0; i < outputs.size(); ++i) {
    for (std::size_t j = 0; j < inputs.size(); ++j) outputs[i] += layer.Weights.at(i * inputs.size() + j) * inputs[j];
    outputs[i] += layer.Biases[i];
  }
  return outputs;
}

// Weights that the first and the last layer don't list are 0.
NeuralNetwork Build(Layer first, std::size_t hiddenLayers, Layer last) {
  first.Weights.resize(Width * Inputs);
  first.Biases.resize(Width);
  // The biases aren't resized, so their number decides how many neurons the last layer has.
  last.Weights.resize(Width);
  Layer passOn{std::vector<float>(Width * Width), std::vector<float>(Width)};
  // Ones on the diagonal copy each value. ReLU doesn't change the copies, because the values are
  // already 0 or more after the first layer.
  for (std::size_t i = 0; i < Width; ++i) passOn.Weights[i * Width + i] = 1;

  std::vector<Layer> layers{first};
  layers.insert(layers.end(), hiddenLayers, passOn);
  layers.push_back(last);
  return NeuralNetwork(std::move(layers));
}

}  // namespace

float NeuralNetwork::ForwardPass(std::vector<float> inputs) const {
  for (const Layer& layer : _layers) {
    inputs = ApplyLayer(inputs, layer);
    // The last layer is recognised by its address, so the loop must go over references, not
    // copies.
    for (float& value : inputs) value = &layer == &_layers.back() ? Sigmoid(value) : ReLU(value);
  }
  return inputs.at(0);
}

const NeuralNetwork& DifficultyNeuralNetwork() {
  static const NeuralNetwork network =
      Build({.Weights = {0.256686f, 0.4151f, 0.184526f, -0.262824f, -0.35982f, 0.313144f},
             .Biases = {-0.0347166f, -0.00733316f, 0.0711323f, 0.120214f}},
            3, {.Weights = {2, -8}, .Biases = {-0.0698042f}});
  return network;
}

const NeuralNetwork& ScoreSelectorNeuralNetwork() {
  static const NeuralNetwork network =
      Build({.Weights = {-0.167093f, 0.262932f, 0.190009f, 0.373152f, 0.0718811f, -0.0647068f},
             .Biases = {0.17125f, 0.186884f, -0.186721f, -0.230355f}},
            2, {.Weights = {-0.587399f, 1.33003f, -0.394445f, -0.466761f}, .Biases = {0.00995592f}});
  return network;
}

}  // namespace engine
