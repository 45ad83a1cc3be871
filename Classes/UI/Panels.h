#pragma once

#include "UI/Build.h"
#include "VLButton.h"
#include "VLDragNode.h"

// Frames, titles and skins for the panels and buttons of feature windows. Sizes are in design units. Each
// function does nothing for a widget that is null or of another type, and for an image that is missing.

// The type is an EnumFrameType.
void setPanelFrame(VLEngine::VLNode* panel, int type, bool visible = true);
// Makes a panel that can't be dragged, with a visible frame.
VLEngine::VLDragNode* makeFramedPanel(engine::Size size, int frameType);
void stretchHorizontally(VLEngine::VLNode* widget, float factor);
// Adds the child with its centre on the parent's centre.
void addCentered(VLEngine::VLNode* parent, VLEngine::VLNode* child);

void setTitleImage(VLEngine::VLNode* button, const char* image);
void setTitleText(VLEngine::VLNode* button, const char* text, float fontSize,
                  engine::Color color = VLEngine::VLButton::kTitleColor);
// Makes a button with the usual skin.
VLEngine::VLButton* makeTextButton(const char* title, float fontSize, engine::Size size,
                                   const engine::Callback<VLEngine::VLButton*>& clicked);
// Gives a button the dark skin of what the player can't afford. It still clicks.
void darkenButton(VLEngine::VLNode* button);
void setLabelColor(VLEngine::VLNode* label, engine::Color color);
