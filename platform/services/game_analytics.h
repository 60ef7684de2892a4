// The external service that records the players' progress in levels and tutorials, and their payments. Each call may
// throw.
#pragma once

#include <cstdint>
#include <string_view>

#include "platform/services/typed_parameters.h"

namespace platform {

class IGameAnalytics {
 public:
  virtual ~IGameAnalytics() = default;

  virtual void Initialize(std::string_view applicationKey, std::int32_t currentLevel) = 0;
  virtual void CustomEvent(std::string_view name, const TypedParameters& parameters) = 0;
  virtual void LevelUp(std::int32_t level) = 0;
  virtual void VirtualCurrencyPayment(std::string_view purchaseId, std::string_view purchaseType, std::int32_t amount,
                                      std::int32_t price, std::string_view currency) = 0;
  // For a payment that gives several resources. `resources` contains their amounts by name.
  virtual void VirtualCurrencyPayment(std::string_view purchaseId, std::string_view purchaseType, std::int32_t amount,
                                      const TypedParameters& resources) = 0;
  virtual void RealCurrencyPayment(std::string_view orderId, double price, std::string_view productId,
                                   std::string_view currencyCode) = 0;
  virtual void StartProgression(std::string_view levelId) = 0;
  virtual void FinishProgression(std::string_view levelId, bool isSuccessful) = 0;
  // -1 is the start of the tutorial, and -2 its end.
  virtual void Tutorial(std::int32_t step) = 0;

  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  virtual void IncrementUserProperty(std::string_view name, std::int64_t amount) = 0;
  virtual void SendBufferedEvents() = 0;
};

}  // namespace platform
