/*
 * Turns a price into text, in marks alone or with a gem part.
 */
#include "client/screens/mid_run_shop/price.h"

#include "client/ui/text/currency.h"

namespace client {

std::string MidRunShopPrice::ToText(bool hasTheGems) const {
  using enum VisualResourceType;
  if (!Gems) return GetCurrencyFormatted(Whole, MidRunShopCurrency);
  const std::string rest = GetCurrencyFormatted(*Gems, HardCurrency, hasTheGems);
  // 4 marks and 3 gems are joined by a plus; with 0 or no marks only the gems remain.
  return Marks.value_or(0) > 0 ? GetCurrencyFormatted(*Marks, MidRunShopCurrency) + "+" + rest : rest;
}

}  // namespace client
