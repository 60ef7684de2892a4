#include <fmt/format.h>

#include <fstream>
#include <sstream>

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_metadata_controller.h"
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
  platform::Ref<engine::SymbolEntityMetadata> lantern;
  platform::ReadJson(ReadFile("content/symbols/lantern.json"), lantern);
  engine::GameMetadataInitData data;
  data.Symbols.push_back(lantern);
  engine::GameMetadataController content;
  content.LoadData(data);

  auto game = platform::Make<engine::Game>();
  game->BoardSize = {3, 3};
  for (int i = 0; i < 9; ++i) {
    auto symbol = platform::Make<engine::Symbol>(engine::SymbolMetadataReferences(lantern->Id));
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
    board.Cells()[i]->Gains.BaseValue += lantern->Value->Get(context);
  }
  fmt::print("{}\nboard total {}\n", saved.substr(0, 900), board.CalculateTotalGain());
}
