#pragma once

#include "engine/Geometry.h"
#include "vlengine/VLString.h"

namespace VLEngine {
class VLLabel;
class VLNode;
}  // namespace VLEngine

// Makes the titles that stand over the heads of players. Each function returns null when the value shows
// nothing, and when an image or animation is missing.

VLEngine::VLLabel* titleLabel(const VLEngine::VLString& text, engine::Color color = engine::kWhite);
VLEngine::VLNode* vipTitle(unsigned level);
VLEngine::VLNode* honorTitle(unsigned photo);
// An animation for some ids, else an image.
VLEngine::VLNode* photoTitle(long long photo, float imageScale = 0.8F);
// Some ranks of the tribe war put the name in a frame.
VLEngine::VLNode* tribeTitle(const VLEngine::VLString& name, unsigned tribeWarRank = 0);
VLEngine::VLNode* tribeFlagTitle(unsigned synWarRank);
VLEngine::VLNode* swornTitle(const VLEngine::VLString& title, const VLEngine::VLString& seniority);
// Rank 2 has another image once the player's record has been sent again.
VLEngine::VLNode* crossServerTitle(unsigned rank, bool isUpdate = false);
VLEngine::VLNode* serverTitle(int gameServer);

// How players call the server with this code.
VLEngine::VLString serverLabel(int serverCode);
