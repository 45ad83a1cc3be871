#pragma once

#include "support/ScriptTest.h"
#include "support/Stage.h"

namespace test {

// The script API asks for the display as soon as it opens.
struct StageForScripts {
    Stage stage;
};

// Scripts that show widgets, and a player who uses them. The scripts know `ui`, the root of all windows, and
// two functions:
//     note 'what '     gives a function that writes down "what " and what it is called with
//     expect 'a; b'    fails unless this was written down since the last time
class WidgetScriptTest : protected StageForScripts, public ScriptTest {
protected:
    WidgetScriptTest();
};

}  // namespace test
