#pragma once

namespace VLEngine {
class VLTableBox;
}

// How large a bag looks. Its last pages belong to VIP levels and levels; those that the hero hasn't reached
// are shaded and name what they need.

// The number of pages that follow those of the layout.
int addedBagPageCount();
void shadeLockedBagPages(VLEngine::VLTableBox& pages);
