#pragma once

#include <optional>

namespace VLEngine {
class VLDataTransStream;
class VLNode;
}  // namespace VLEngine

// What the world and other features want of the role, partner and skill windows. What is meant for a window
// does nothing while that window is closed. Messages are passed on after their sub-command.

// Opens the role window unless it is open. A page below 6 is the view that its first page starts with; 80
// asks for the wings.
void openRoleWindow(int page);
// Asks for the hero's skills; the answer opens the skill window.
void requestSkillWindow();

// To the role window
void showLifeData(VLEngine::VLDataTransStream& message);
void showLifeDataEx(VLEngine::VLDataTransStream& message);
void showNewLifeData(VLEngine::VLDataTransStream& message);
void showAttributeTraining(VLEngine::VLDataTransStream& message, int command);
// To the role window and the rune window
void refreshRoleWindows();
// To the skill window
void showSkillExperience(unsigned experience);
// To the recruiting window
void removeRecruit(unsigned partnerType);

// The role whom a bag's parent shows; nothing when that is no role panel.
std::optional<int> roleOfPanel(VLEngine::VLNode* panel);
// Turns the role window to the page that shows this position, and returns the role who is to wear the item: 0
// when the bag's parent is no role panel.
int turnToWearer(VLEngine::VLNode* panel, int position);
// Whether the role window is open and shows the hero.
bool isHeroShownInRoleWindow();
