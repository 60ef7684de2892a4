// How hard runs should be, by the kind of world: a hero's first, or a later one.
#pragma once

#include <array>

namespace app {

// In percent. A figure misses its aim if it lies outside by more than two of its standard errors.
struct Range {
  double Lowest;
  double Highest;
};

constexpr std::size_t Stages = 10;  // that clear a world

struct Aims {
  // Runs won. Tolls that are found with a few thousand runs are good to three points.
  Range GreedyWins;
  Range AheadWins;
  // What tolls are tuned to: of 100 greedy players who come to each stage, those who are lost there.
  std::array<double, Stages> GreedyLosses;
};

constexpr Aims FirstWorlds = {
    .GreedyWins = {37, 43}, .AheadWins = {75, 85}, .GreedyLosses = {1, 1, 2, 4, 6, 9, 11, 13, 17, 20}};
constexpr Aims LaterWorlds = {
    .GreedyWins = {20, 25}, .AheadWins = {50, 65}, .GreedyLosses = {1.5, 2, 4, 7, 11, 15, 18, 21, 25, 28}};

// Danger rises from stage to stage. It may fall by so many points, as the satchel leaps ahead with a wider board.
constexpr double MostReliefInAStage = 3;

}  // namespace app
