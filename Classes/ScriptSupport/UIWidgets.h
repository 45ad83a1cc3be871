#pragma once

#include "ScriptSupport/UIRecords.h"

namespace VLEngine {
class VLNode;
}
class UICreater;

// The widget that a record describes, without those below it; null when it can't be made.
VLEngine::VLNode* createWidget(const UIRecord& record, UICreater& creater);
