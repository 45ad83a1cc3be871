#pragma once

// What the world wants of the money tree: MoneyTreeProcessor::sendRequestField(), whose reply opens the
// window.

#include "MoneyTree/MoneyTreeProcessor.h"
