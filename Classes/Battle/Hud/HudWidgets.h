#pragma once

#include "UI/Build.h"
#include "vlengine/VLAnimation.h"

namespace VLEngine {
class VLAnimationNode;
class VLTextBox;
class VLWindow;
}  // namespace VLEngine

// The pieces that the controls, the HUD and the result screens are made of. As in UI/Build.h, sizes are in
// design units, images go by their names, and whatever is missing is skipped.

VLEngine::VLNode* addPlainNode(VLEngine::VLNode* parent, engine::Size size, const Placement& placement,
                               engine::Color background = {0, 0, 0, 0});
// Gives the widget another image.
void showImage(VLEngine::VLImage* widget, const char* image);
// Shows the image between two fractions of its width, as a bar does.
void showStretch(VLEngine::VLImage* widget, const char* image, float from, float to);
// The share of a bar that a value fills, from 0 to 1. Without a max the bar is empty.
float shareOf(double value, double max);

// A text box that doesn't scroll.
VLEngine::VLTextBox* addFixedTextBox(VLEngine::VLNode* parent, engine::Size size, float fontSize,
                                     const Placement& placement);

// A button without an image; it is a plain area unless it gets a title.
VLEngine::VLButton* addBareButton(VLEngine::VLNode* parent, engine::Size size,
                                  const engine::Callback<VLEngine::VLButton*>& clicked,
                                  const Placement& placement);
// The button with which the player goes back from a window.
void addBackButton(VLEngine::VLNode* parent, engine::Size size,
                   const engine::Callback<VLEngine::VLButton*>& clicked, const Placement& placement);

// An effect that has a frame file of its own, in the middle of the parent. It repeats.
VLEngine::VLAnimationNode* addEffect(VLEngine::VLNode* parent, int effect, int tag);
// Plays the effect once and calls back, which must remove the node.
VLEngine::VLAnimationNode* playEffectOnce(VLEngine::VLNode* parent, int effect, int tag,
                                          float framesPerSecond,
                                          const VLEngine::VLAnimation::CompleteCallback& ended);

// An invisible window over the whole screen, which keeps all touches from what lies below.
VLEngine::VLWindow* addCoverWindow(VLEngine::VLNode* parent, int tag);
bool hasPromptFrame();
// The framed panel of a prompt, in the upper part of the screen.
VLEngine::VLNode* addPromptPanel(VLEngine::VLNode* window, int tag = -1);
