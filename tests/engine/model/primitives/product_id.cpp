/*
 * Feeds ProductId one valid id and three that break one rule each, comparing the complete list of
 * failed checks.
 */
#include "engine/model/primitives/product_id.h"

#include "tests/support/recorded_checks.h"

namespace engine {

namespace {

using testing::ElementsAre;

TEST(ProductId, FollowsTheRulesOfStores) {
  DefaultGameContainer services;
  const auto check = [&](const std::string& id) { return ChecksFailedBy(ProductId(id), services); };
  EXPECT_THAT(check("com.tarnzel.quillmere.gems_pack.1"), testing::IsEmpty());
  // The capital letter must be reported once, by its own rule, and not again by the rule on
  // permitted characters.
  EXPECT_THAT(check("com.tarnzel.quillmere.Gems_pack.1"), ElementsAre("ProductId can not contain capital letters"));
  EXPECT_THAT(check("gems_pack.1"), ElementsAre("ProductId should start with com.tarnzel.quillmere."));
  EXPECT_THAT(check("com.tarnzel.quillmere.gems-pack.1"),
              ElementsAre("Name should  contain only lower case letters,numbers, under score, and dots"));
}

}  // namespace

}  // namespace engine
