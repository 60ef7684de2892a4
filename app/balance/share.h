// A share, such as 3 of 20 runs, with its standard error.
#pragma once

#include <algorithm>
#include <cmath>

namespace app {

struct Share {
  double Part = 0;
  double Of = 0;

  double Percent() const { return 100 * Part / std::max(Of, 1.0); }
  // The standard error in percentage points. It is computed as if there had been one more hit and one more miss,
  // because otherwise 0 of 20 would have no error at all.
  double Error() const {
    const double share = (Part + 1) / (Of + 2);
    return 100 * std::sqrt(share * (1 - share) / std::max(Of, 1.0));
  }
};

}  // namespace app
