// The languages against each other: English has every text; what another language lacks is English there,
// too.
#pragma once

#include <set>

#include "tools/bake/tables/sheet.h"

namespace tools::tables {

std::set<std::string> textKeys(const Sheet& english, Problems& problems);

// The sheet in the order of the English one, with its gaps filled. Complains about keys that English lacks,
// and about texts that don't take the same things in.
Sheet completed(const Sheet& language, const Sheet& english, Problems& problems);

}  // namespace tools::tables
