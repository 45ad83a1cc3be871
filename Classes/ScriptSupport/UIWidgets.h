#pragma once

#include "ScriptSupport/UIRecords.h"

namespace VLEngine {
class VLNode;
}
class UICreater;

// Builds the widget that a record describes, without its children. Returns null when it can't be made.
VLEngine::VLNode* createWidget(const UIRecord& record, UICreater& creater);
