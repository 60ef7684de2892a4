// Formulas that round. They throw for a step of 0, which validation refuses.
#pragma once

#include <optional>

#include "engine/contracts/formulas.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"

namespace engine {

// Rounds the input itself to a multiple of the batch size.
class BatchedIntFormulaByUnaryInt final : public IUnaryIntFormula<std::int32_t> {
 public:
  struct BaseBatchType : platform::Object {
    virtual bool RoundsUp(std::int32_t remainder, std::int32_t batchSize) const = 0;
  };
  struct RoundUp final : BaseBatchType {
    bool RoundsUp(std::int32_t remainder, std::int32_t) const override { return remainder != 0; }
    static void Describe(platform::Description<RoundUp>& type);
  };
  struct RoundDown final : BaseBatchType {
    bool RoundsUp(std::int32_t, std::int32_t) const override { return false; }
    static void Describe(platform::Description<RoundDown>& type);
  };
  struct RoundClosest final : BaseBatchType {
    bool RoundsUp(std::int32_t remainder, std::int32_t batchSize) const override {
      return 2 * std::int64_t{remainder} >= batchSize;
    }
    static void Describe(platform::Description<RoundClosest>& type);
  };

  std::int32_t BatchSize = 0;
  platform::Ref<const BaseBatchType> BatchType = platform::Make<RoundClosest>();

  std::int32_t GetFormulaOutput(std::int32_t number) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BatchedIntFormulaByUnaryInt>& type);
};

class FloatToIntUnaryFormula final : public IUnaryIntFormula<std::int32_t> {
 public:
  platform::Ref<const IUnaryIntFormula<float>> Formula;
  engine::RoundingType RoundingType = engine::RoundingType::Floor;  // Round rounds halves to the even neighbour
  // Then rounds to a multiple of this number, towards zero.
  std::optional<std::int32_t> RoundingAmount;

  std::int32_t GetFormulaOutput(std::int32_t number) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FloatToIntUnaryFormula>& type);
};

}  // namespace engine
