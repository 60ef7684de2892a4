// How hard runs should be, by the kind of world: a hero's first, or a later one.
#pragma once

#include <array>

namespace app {

// In percent. A figure misses its aim if it lies outside by more than two of its standard errors.
struct Range {
  double Lowest;
  double Highest;
};

constexpr std::size_t Stages = 10;  // stages that clear a world

struct Aims {
  // The percentage of runs that are won. A few thousand runs find tolls that meet it within three points.
  Range GreedyWins;
  Range AheadWins;
  // The tolls are tuned to this: of 100 greedy players who reach a stage, so many lose their run in it.
  std::array<double, Stages> GreedyLosses;
};

constexpr Aims FirstWorlds = {
    .GreedyWins = {37, 43}, .AheadWins = {75, 85}, .GreedyLosses = {1, 1, 2, 4, 6, 9, 11, 13, 17, 20}};
constexpr Aims LaterWorlds = {
    .GreedyWins = {20, 25}, .AheadWins = {50, 65}, .GreedyLosses = {1.5, 2, 4, 7, 11, 15, 18, 21, 25, 28}};

// The share of runs that are lost must rise from stage to stage. It may fall by at most so many points, because a wider
// board brings many symbols at once.
constexpr double MostReliefInAStage = 3;

}  // namespace app
