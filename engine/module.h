// How the engine is put together. Every folder's module.cpp lists the folder's types and services.
#pragma once

namespace platform {
class Container;
class MainLoop;
}  // namespace platform

namespace engine {

class IGameContainer;

// Makes every engine type known by its saved name. Once, before anything is saved or read.
void RegisterTypes();

// Everything that an engine needs, with a log that drops all and a store in memory. An application registers its own
// services over these, and then loads content. The engine answers on the loop, which has to outlive the container.
void RegisterEngine(IGameContainer& container, platform::MainLoop& loop);

// A simulation tries spins out; what only the real run may set off doesn't listen there.
enum class ContainerRole { Main, Simulation };

// The rules of a run: all of engine/logic.
void RegisterGameLogic(IGameContainer& container, ContainerRole role);

// A store that forgets everything when the process ends.
void RegisterInMemoryDataAccess(IGameContainer& container);

// ---- The folders

void RegisterModelTypes();
void RegisterConfigTypes();
void RegisterSpinTypes();
void RegisterPickerTypes();
void RegisterEconomyTypes();
void RegisterModifierTypes();
void RegisterNodeTypes();
void RegisterSystemTypes();
void RegisterMetaTypes();

void RegisterConfigServices(platform::Container& container);
void RegisterSpinServices(platform::Container& container);
void RegisterPickerServices(platform::Container& container);
void RegisterEconomyServices(platform::Container& container);
void AppendModifierHandlers(platform::Container& container);  // which hear signals, so their place counts
void RegisterSystemServices(platform::Container& container);
void RegisterRunServices(platform::Container& container);
void RegisterTrialServices(platform::Container& container);
void RegisterDifficultyServices(platform::Container& container);
void RegisterMetaServices(platform::Container& container);
void RegisterMetaApis(platform::Container& container);

}  // namespace engine
