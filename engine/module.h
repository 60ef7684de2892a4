#pragma once

namespace engine {

// Makes every engine type known by its saved name. Once, before anything is saved or read.
void RegisterTypes();

// The parts of it, each listed in its folder's module.cpp.
void RegisterModelTypes();
void RegisterConfigTypes();
void RegisterNodeTypes();

}  // namespace engine
