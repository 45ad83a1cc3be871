#pragma once

#include "engine/Geometry.h"

namespace VLEngine {
class VLListBox;
class VLNode;
class VLPageScrollBox;
class VLScrollBox;
class VLTable;
class VLText;
class VLTextBox;
}  // namespace VLEngine

// Layouts are given in design units, made for a small landscape screen. These functions convert them to
// points and back; scripts call them under the same names. What depends on the display is worked out on first
// use and kept.

// 0 for a display wider than 480 pixels, 6 for a small one.
int currentDeviceType();
unsigned char getAppType();
bool isLargeDisplay();
// Points for a design unit; both factors are always equal.
const engine::Point& uiScale();
engine::Point gUIScale();
// Design units to pixels.
float getRealValue(float value);
int getRealValue(int value);
// The font of the game's texts, and a size in design units for it.
const char* getDefaultFontName();
float getFontSize(float designSize);

bool isAndroid();
bool isIphone5();
int getScreenWidth();
int getScreenHeight();
// For the walk reports of battles: the window's size against the one that servers assume.
float getSpecialScaleX();
float getSpecialScaleY();
engine::Point getAniOffset();

// Design units to points …
engine::Rect setRealRect(const engine::Rect& rect);
engine::Point setPoint(engine::Point point);
engine::Size sizeInPoints(engine::Size size);
// … and back.
engine::Rect getRealRect(const engine::Rect& rect);
engine::Rect setRealRectForItem(const engine::Rect& rect);
engine::Rect getRealRectForItem(const engine::Rect& rect);
engine::Point getPoint(engine::Point point);

// A map cell in points, and the map point for a position that servers give in hundredths of cells.
engine::Size getCellSize();
engine::Size GlogetCellSize();
engine::Point getRealPos(engine::Point position);

// Nodes, placed and read in design units. Nothing happens for a null node; reading one gives zeros.
void setNodePostion(VLEngine::VLNode* node, engine::Point position);
void setNodeContentSize(VLEngine::VLNode* node, engine::Size size);
engine::Point getNodePostion(VLEngine::VLNode* node);
engine::Size getNodeContentSize(VLEngine::VLNode* node);

// Widgets, sized in design units. Font sizes are passed on as they are.
void setSCrollBoxWithWidthHeight(VLEngine::VLScrollBox* box, int width, int height);
// The box, or null when it can't be made ready.
VLEngine::VLListBox* VLListBoxInitWithWidthHeight(VLEngine::VLListBox* box, int width, int height);
void setVLTextWithWidthHeightFont(VLEngine::VLTextBox* box, int width, int height, const char* fontName,
                                  float fontSize);
void setRealPagtSize(VLEngine::VLPageScrollBox* box, int width, int height);
void setNodeWidthForColumn(VLEngine::VLTable* table, int width, int column);
void setNodeHeightForRow(VLEngine::VLTable* table, int height, int row);
VLEngine::VLTextBox* getBoxWithWidthHeight(int width, int height);
VLEngine::VLText* getTextWithWidthFont(int width, const char* fontName, float fontSize);
