#pragma once

// What the world and the scripts want of NPC dialogues and quests.

#include "Dialogue/CActQuestMgr.h"
#include "Dialogue/NPCDialogProcess.h"

// A script builds a dialogue with these, in this order. A tap on an NPC has called the first one already.
void SysDiologBaseInfo(unsigned npcId, int lookFace, const char* title);
// Replaces the text and drops the options. "$n" stands for the hero's name and "$p" for the profession.
void SysDialogText(const char* text);
// The action is an NpcDialogFunction; the values are its arguments.
void SysDialogOption(const char* text, unsigned action, unsigned first, unsigned second, unsigned third);
void SysDialogEnd();
