#pragma once

#include "Data/TableText.h"

#include <string>

// The text of a table file, descrambled with the world's key. Returns an empty value when it can't be read.
std::string readTableFile(const char* path);
