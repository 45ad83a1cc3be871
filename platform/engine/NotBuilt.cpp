/*
 * Logs an unbuilt function's name once, using a flag the caller keeps.
 */
#include "engine/NotBuilt.h"

#include "engine/Log.h"

namespace engine {

NotBuilt::NotBuilt(bool& logged, const char* what) {
    if (!logged) log("not built yet: %s", what);
    logged = true;
}

}  // namespace engine
