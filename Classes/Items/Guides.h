#pragma once

// The beginner's guides that lead through the item and role windows.
enum Guide : int {
    kFirstStepsGuide = 1,
    kTrainingGuide = 3,
    kSkillGuide = 4,
    kTarotGuide = 15,
    kStrengthenGuide = 28,
    kRecruitGuide = 32,
};

// Shows a step with the line of dialogue that belongs to it.
void showGuide(Guide guide, int step);
// The same, and says whether the guide starts over when the player leaves the window at this step.
void showGuide(Guide guide, int step, bool restartsOnLeaving);
void endGuide(Guide guide);
// For a window that closes: starts the guide over or ends it.
void leaveGuide(Guide guide);
