#pragma once

#include "UI/Panels.h"
#include "vlengine/VLString.h"

#include <initializer_list>

namespace VLEngine {
class VLPageScrollBox;
class VLProgressBar;
class VLTable;
class VLTableBox;
class VLWindow;
}  // namespace VLEngine

// Chores that the item and role windows share. Like those of ScriptSupport/LayoutWidgets.h, each does nothing
// for a widget that is missing or of another type. Positions and font sizes are in design units.

void showFrames(VLEngine::VLNode* root, std::initializer_list<const char*> paths, int frameType);
// Gives a panel the frame of bags and role views, and keeps the player from dragging it.
void showPanelFrame(VLEngine::VLNode* panel);

void setLabel(VLEngine::VLNode* root, const char* path, const VLEngine::VLString& text, engine::Color color);
void setLabelColor(VLEngine::VLNode* root, const char* path, engine::Color color);
// Lays a marked-up text out in the holder, in place of the child with the placement's tag.
VLEngine::VLNode* setRichText(VLEngine::VLNode* holder, const VLEngine::VLString& text,
                              const Placement& placement);

void setWindowTitleImage(VLEngine::VLWindow* window, const char* image);

// Makes the filled part of a bar so many design units long, whatever the length of its picture.
void setBarLength(VLEngine::VLProgressBar* bar, float length);

// A box whose pages of this size, in points, lie side by side.
VLEngine::VLPageScrollBox* newPageRow(engine::Size pageSize);
// Adds a page at the right end; its tag becomes its index.
void appendPage(VLEngine::VLPageScrollBox* row, VLEngine::VLNode* page);
// Adds an empty table with the rows and columns of the model.
void appendTableLike(VLEngine::VLTableBox* pages, const VLEngine::VLTable& model);
void scrollToPage(VLEngine::VLPageScrollBox* row, int page);
