/*
 * Checks two helpers that look through game data: one runs the self-checks of listed assets, the
 * other finds the active run among the listed ones.
 */
#include "client/utils/extensions/assert_extensions.h"
#include "client/utils/extensions/entity_extensions.h"

namespace client {
namespace {

TEST(AssertSetupValidity, ChecksOnlyAssetsThatCan) {
  struct Faulty : IIntegrityTestable {
    void AssertSetupValidity() const override { throw platform::Exception("faulty"); }
  };
  struct FaultyAsset : platform::Object, Faulty {};
  struct FaultyComponent : platform::Component, Faulty {};
  // Neither the null nor the component may be tested, though the component's check would throw.
  std::vector<platform::Ref<platform::Object>> list{nullptr, platform::Make<FaultyComponent>()};
  EXPECT_NO_THROW(AssertSetupValidity(list));
  list.push_back(platform::Make<FaultyAsset>());
  EXPECT_THROW(AssertSetupValidity(list), platform::Exception);
}

TEST(GetCurrentActiveGame, IsAbsentUnlessTheActiveRunIsListed) {
  // The two differ in their hero alone, which is enough to make the active run an unlisted one.
  const engine::HeroAndGameMode listed{engine::HeroType{1}, {}}, other{engine::HeroType{2}, {}};
  const auto hasOne = [&](std::optional<engine::HeroAndGameMode> active) {
    return static_cast<bool>(GetCurrentActiveGame({{{listed, {}}}, active}));
  };
  EXPECT_TRUE(hasOne(listed));
  EXPECT_FALSE(hasOne(other));
  EXPECT_FALSE(hasOne(std::nullopt));
}

}  // namespace
}  // namespace client
