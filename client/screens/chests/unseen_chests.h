// What chests have given, until the player has seen it. If the game closes before, the next start shows it.
#pragma once

#include "client/contracts/run/greetings.h"
#include "client/run/stage/run_diary.h"
#include "client/screens/chests/gatcha_open_model.h"

namespace client {

class ScenesController;
class VarnholdResourceProvider;

struct ChestsGifts final : platform::Object {
  std::optional<platform::Guid> Finest;  // of the chests, which are opened in that order
  std::int32_t Chests = 0;
  std::vector<RunDiaryPage::Entry> Rewards;
  static void Describe(platform::Description<ChestsGifts>& type);
};

class UnseenChests {
 public:
  explicit UnseenChests(const VarnholdResourceProvider& resourceProvider) : _resourceProvider(resourceProvider) {}

  void Note(const GatchaOpenModel& opening);
  void SetSeen();
  bool HasAny() { return _gifts.Value()->Chests > 0; }
  platform::Ref<GatchaOpenModel> Opening();

 private:
  const VarnholdResourceProvider& _resourceProvider;
  ClassPlayerPrefField<ChestsGifts> _gifts{OfPlayer("UnseenChests"), [] { return platform::Make<ChestsGifts>(); }};
};

class UnseenChestsGreeter final : public IGreeter {
 public:
  UnseenChestsGreeter(ScenesController& scenes, UnseenChests& unseen) : _scenes(scenes), _unseen(unseen) {}

  Greeting Kind() const override { return Greeting::Interrupted; }
  platform::Task<bool> TryShow(PopupMoment moment) override;

 private:
  ScenesController& _scenes;
  UnseenChests& _unseen;
};

}  // namespace client
