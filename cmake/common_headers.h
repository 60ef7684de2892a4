// What nearly every unit includes, precompiled for all of them. A change of any of these rebuilds everything, as it
// would without this list. Headers can't lean on it: the check that parses each alone goes without.
#pragma once

#include "cmake/standard_library.h"
#include "platform/async/main_loop.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/description.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"
