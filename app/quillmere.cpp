#include <fmt/format.h>

#include "engine/config/content_folder.h"
#include "engine/module.h"

int main() {
  engine::RegisterTypes();
  const auto content = engine::ContentFolder::Read("content");
  for (const auto& report : content.Reports) fmt::print(stderr, "{}\n", report.ToString());
  fmt::print("{} symbols\n", content.Data.Symbols.size());
}
