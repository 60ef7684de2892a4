// What measuring content prints: rows of figures, beside what we aim at.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace app {

struct Aim {
  double Lowest = 0;
  double Highest = 0;
  bool MustHold = false;
};

class Report {
 public:
  // An aim is missed that must hold.
  bool IsBroken() const { return _isBroken; }

  void Title(std::string_view text);
  void Row(std::string_view what, const std::string& value, double number, std::optional<Aim> aim = {});
  void Row(std::string_view what, double number, std::optional<Aim> aim = {});
  // Of so many.
  void Share(std::string_view what, double part, double of, std::optional<Aim> aim = {});
  void Average(std::string_view what, const std::vector<double>& values, std::optional<Aim> aim = {});

 private:
  bool _isBroken = false;
};

}  // namespace app
