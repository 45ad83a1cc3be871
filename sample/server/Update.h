#pragma once

#include "Protocol/UpdateRecords.h"
#include "server/Server.h"

namespace sample {

// The package that the build makes from sample/update/.
inline constexpr const char* kUpdatePackage = "res_101.zip";

// Returns the reply to a client that is up to date.
__MSG_UpdateInfo emptyOffer(Server& server);
// Puts the package and its signature on the web server, and returns the reply that offers it.
__MSG_UpdateInfo offerPackage(Server& server);
// Where a client that repairs its files finds the package. It reads this address from its text "str0010".
std::string repairAddress(Server& server);

}  // namespace sample
