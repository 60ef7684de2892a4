// Registers the parts of the engine. The module.cpp of every folder lists the folder's types and services.
#pragma once

namespace platform {
class Container;
class MainLoop;
}  // namespace platform

namespace engine {

class IGameContainer;

// Registers all engine types under their saved names. Call it once, before anything is saved or loaded.
void RegisterTypes();

// Registers everything that an engine needs, with a log that drops all messages and a store in memory. An application
// then registers its own services, which replace these, and loads content. The engine answers on the given loop, which
// must outlive the container.
void RegisterEngine(IGameContainer& container, platform::MainLoop& loop);

// A container for simulations doesn't register receivers whose effects only the real run may have.
enum class ContainerRole { Main, Simulation };

// Registers the rules of a run, which are all in engine/logic.
void RegisterGameLogic(IGameContainer& container, ContainerRole role);

// Registers a store whose data is lost when the process ends.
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
// They receive signals, so their position in the order matters.
void AppendModifierHandlers(platform::Container& container);
void RegisterSystemServices(platform::Container& container);
void RegisterRunServices(platform::Container& container);
void RegisterTrialServices(platform::Container& container);
void RegisterDifficultyServices(platform::Container& container);
void RegisterMetaServices(platform::Container& container);
void RegisterMetaApis(platform::Container& container);

}  // namespace engine
