#include <fmt/format.h>

#include <fstream>
#include <sstream>

#include "engine/config/symbol_metadata.h"
#include "engine/contracts/worlds.h"
#include "engine/model/board/board.h"
#include "engine/model/entity/entity_decorator.h"
#include "engine/model/run/game.h"
#include "engine/module.h"
#include "platform/json.h"

namespace {

std::string ReadFile(const std::string& path) {
  std::ifstream file(path);
  std::stringstream text;
  text << file.rdbuf();
  return std::move(text).str();
}

class Content final : public engine::IGameMetadataController {
 public:
  explicit Content(const std::string& path) {
    for (const platform::JsonProblem& problem : platform::ReadJson(ReadFile(path), _symbol)) {
      fmt::print(stderr, "{}: {}: {}\n", path, problem.Path, problem.Message);
    }
  }
  platform::Ptr<const engine::IEntityMetadata> GetAnyEntityById(const platform::Guid& id) const override {
    return _symbol->Id == id ? platform::Ptr<const engine::IEntityMetadata>(_symbol) : nullptr;
  }
  platform::Ptr<const engine::EntityGameComponentController> GetBoosterComponents(
      const platform::Guid&) const override {
    return nullptr;
  }
  platform::Ptr<const engine::EntityGroup> GetEntityGroupById(const platform::Guid&) const override { return nullptr; }
  platform::Ptr<const engine::IWorldMetadata> GetWorld(const platform::Guid&) const override { return nullptr; }
  const engine::SymbolEntityMetadata& Symbol() const { return *_symbol; }

 private:
  platform::Ref<engine::SymbolEntityMetadata> _symbol;
};

class PlacedEntity final : public engine::IEntityDecorator {
 public:
  using IEntityDecorator::IEntityDecorator;
  std::int32_t GetDistance(platform::Ptr<const IEntityDecorator>) const override { return -1; }
  void TryActivate(engine::ComponentLifecycleType, engine::IGameSpinContext&) override {}
};

struct Context : engine::IGameContext {
  Context(engine::IGameContainer& container, engine::Game& game) : IGameContext(container, game, nullptr, nullptr) {}
};
struct Services : engine::IGameContainer {};

}  // namespace

int main() {
  engine::RegisterTypes();
  Content content("content/symbols/lantern.json");

  auto game = platform::Make<engine::Game>();
  game->BoardSize = {3, 3};
  for (int i = 0; i < 9; ++i) {
    auto symbol = platform::Make<engine::Symbol>(engine::SymbolMetadataReferences(content.Symbol().Id));
    symbol->InstanceId = game->Inventory.GenerateNextInstanceId();
    game->Inventory.Symbols().push_back(symbol);
  }
  const std::string saved = platform::WriteJson(game);
  platform::Ref<engine::Game> restored;
  platform::ReadJson(saved, restored);

  Services services;
  Context context(services, *restored);
  engine::Board board(restored->BoardSize, 1);
  for (std::size_t i = 0; i < board.Cells().size(); ++i) {
    const auto& symbol = restored->Inventory.Symbols()[i];
    const auto entity = platform::Make<PlacedEntity>(symbol, content.GetAnyEntityById(symbol->TypeId()),
                                                     symbol->References.GetComponents(content));
    board.SetEntityInCell(entity, board.Cells()[i]);
    board.Cells()[i]->Gains.BaseValue += content.Symbol().Value->Get(context);
  }
  fmt::print("{}\nboard total {}\n", saved.substr(0, 900), board.CalculateTotalGain());
}
