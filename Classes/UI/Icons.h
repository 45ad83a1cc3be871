#pragma once

#include "engine/Geometry.h"
#include "vlengine/VLString.h"

namespace VLEngine {
class VLAnimationNode;
class VLImage;
class VLNode;
}  // namespace VLEngine

// What the game shows for its numbers: icons, badges, colours and names. Sheets are images with icons side
// by side; their number ends with the size of one, as in 5662020.

// An image of one icon; items and skills have folders of their own.
VLEngine::VLString getImgIconPagth(int id, bool isItem);
// No faces have images of their own.
VLEngine::VLString getFacePathById(int id);
// The portrait of a look. The six looks of players have two images each; a variant other than 0 selects the
// first one. Null without an image.
const VLEngine::VLString* getFaceImagePath(unsigned look, int variant = 0);
VLEngine::VLImage* getFaceImg(unsigned look, int variant = 0);
// The portrait of a look in battles. Null without an image.
const VLEngine::VLString* getInstanceFaceImgPath(unsigned look);
// One icon of a sheet, in points.
engine::Rect ImagePointer(int sheet, int index);
// In design units; the sheet's number goes to the second parameter. All items look alike.
engine::Rect getItemTypeImage(int itemType, int& sheet);
engine::Rect getSkillTypeImage(int skillType, int& sheet);
// The place of a thing's icon in the sheet for texts.
int getChatIconIndex(int id);
// Shows an item's icon on a button. Other nodes stay as they are.
void setItemBtnTitle(int itemType, VLEngine::VLNode* button);

// Draws the level of a gem or scroll, of up to two digits, on its icon.
void addLevelDigits(VLEngine::VLNode* icon, unsigned level);

// The glow around an item of a quality; null without its animation.
VLEngine::VLAnimationNode* getQualityNode(int quality);
// The badge of levels 1 to 100; null for others and without its animation.
VLEngine::VLAnimationNode* getWizardAniNodeWithLevel(int level);
// The number of a level's badge. The levels where badges change have the last one, and 0 has none.
int getWizardKingWithLevel(int level);

// The last digit of an item's type is its quality. Gives the colour's number in marked-up texts, and the
// colour itself.
int qualityColorNumber(long itemType);
engine::Color gGetItemColor(unsigned int itemType);

VLEngine::VLString getAttributeNameByTypeIdOfHunter(int attributeType);
// The language key of a profession's name; null for an unknown profession.
const char* professionKey(int profession);
// The player's.
VLEngine::VLString getProfession();
