/*
 * Settles what happens to an escaping goblin and returns the state the run goes on with. A paid
 * chase, held as a voucher in the order book, extends the stage; without one the goblin is let go.
 * The purchase screen only opens if there is no voucher yet.
 */
#include "client/run/goblin/escaping_state_handler.h"

#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/goblin/goblin_screens.h"
#include "client/state/store/order_book.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/run_responses.h"

namespace client {

using namespace platform;

Task<InputState> LootGoblinEscapingStateHandler::Handle(InputState state) {
  if (_needs.Orders.Vouchers(Voucher::Kind::GoblinChase).empty()) {
    co_await LootGoblinScreensController::ShowGoblinScreen(_needs.Scenes, [&](LootGoblinScreensController& screens) {
      return screens.OpenPurchase(state.As<const engine::LootGoblinEscapingInputState>());
    });
  }
  Ref<engine::BaseGameResponse> response;
  // Asked anew, because a purchase on the screen may have added a voucher. No voucher now means
  // that the offer was declined, failed or couldn't be shown.
  if (const std::vector<Voucher> chases = _needs.Orders.Vouchers(Voucher::Kind::GoblinChase); !chases.empty()) {
    const Voucher& chase = chases.back();
    response = co_await _needs.Bridge.ExtendStageForEscapingLootGoblin(chase.Grant(),
                                                                       {.IsBundleGiven = !chase.Subject.empty()});
  } else {
    response = co_await _needs.Bridge.LetEscapingLootGoblinEscape();
  }
  // Leaves before the game data is touched, so an invalid response changes nothing in it.
  if (!IsValidResponse(response->Result)) co_return nullptr;
  _needs.GameData.SetNewGameData(response->Game, response->Resources ? &*response->Resources : nullptr);
  // Only reported: the state is still returned below.
  if (Is<engine::LootGoblinEscapingInputState>(response->InputState)) {
    CrashlyticsBridge::LogException(
        "Got LootGoblinEscapingInputState while handling LootGoblinEscapingInputState this can cause infinite loop");
  }
  co_return response->InputState;
}

}  // namespace client
