/*
 * Gives scripts plain functions for building an NPC dialogue. Each one forwards its arguments to
 * the NPCDialogProcess singleton, which holds the dialogue between the calls, so nothing is stored
 * here.
 */
#include "Dialogue/Api.h"

void SysDiologBaseInfo(unsigned npcId, int lookFace, const char* title) {
    NPCDialogProcess::getSingleton()->addNpcBaseInfo(npcId, lookFace, title);
}

void SysDialogText(const char* text) {
    NPCDialogProcess::getSingleton()->addNpcDlgText(text);
}

void SysDialogOption(const char* text, unsigned action, unsigned first, unsigned second, unsigned third) {
    NPCDialogProcess::getSingleton()->addNpcDlgData(NpcDialogElement::kShown, text, action, first, second,
                                                    third);
}

void SysDialogEnd() {
    NPCDialogProcess::getSingleton()->createNpcDlg();
}
