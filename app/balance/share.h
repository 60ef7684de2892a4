// How many of so many, and how sure that is.
#pragma once

#include <algorithm>
#include <cmath>

namespace app {

struct Share {
  double Part = 0;
  double Of = 0;

  double Percent() const { return 100 * Part / std::max(Of, 1.0); }
  // The standard error in points, as if one more had been and one more had not: nothing is sure by having never been.
  double Error() const {
    const double share = (Part + 1) / (Of + 2);
    return 100 * std::sqrt(share * (1 - share) / std::max(Of, 1.0));
  }
};

}  // namespace app
