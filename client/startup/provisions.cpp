// What the game does in place of features that aren't built yet: they are locked or hidden, or decline at once. Each
// goes with the arrival of its feature, and this file with the last.
#include "client/contracts/screens/commercial_break.h"

namespace client {

platform::Task<> ShowInterstitialAds() { co_return; }

}  // namespace client
