/*
 * Checks that a product's id has the form the store name needs: the fixed prefix, no capital
 * letters, and otherwise only letters, digits, underscores and dots.
 */
#include "engine/model/primitives/product_id.h"

#include <algorithm>

#include "platform/core/description.h"

namespace engine {

void ProductId::AssertSetupValidity(IAssertTool& assert, IGameContainer&, platform::Ptr<const platform::Object>) const {
  const auto isCapital = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
  // Capitals are allowed here because the first check already reports them, so an id whose only
  // mistake is a capital gets one message instead of two. An empty id fails only the prefix check.
  const auto isAllowed = [&](char letter) {
    return letter == '_' || letter == '.' || isCapital(letter) || (letter >= 'a' && letter <= 'z') ||
           (letter >= '0' && letter <= '9');
  };
  assert.IsTrue(std::none_of(Id.begin(), Id.end(), isCapital), "ProductId can not contain capital letters", nullptr);
  assert.IsTrue(Id.starts_with(ReverseDns), "ProductId should start with " + std::string(ReverseDns), nullptr);
  assert.IsTrue(std::all_of(Id.begin(), Id.end(), isAllowed),
                "Name should  contain only lower case letters,numbers, under score, and dots", nullptr);
}

void ProductId::Describe(platform::Description<ProductId>& type) {
  type.Named("Varnhold.Core.Data.Primitives.ProductId", "Varnhold.Core.Data").Member<&ProductId::Id>("Id");
}

}  // namespace engine
