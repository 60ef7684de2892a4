#pragma once

#include <string>
#include <string_view>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"

namespace engine {

// The name by which the store knows a product that costs real money.
class ProductId final : public IGameIntegrityTestable {
 public:
  static constexpr std::string_view ReverseDns = "com.tarnzel.quillmere.";

  ProductId() = default;
  explicit ProductId(std::string id) : Id(std::move(id)) {}
  operator const std::string&() const { return Id; }

  std::string Id;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ProductId>& type);
};

}  // namespace engine
