#pragma once

struct StatusChanges;

// Shows and starts the upanishads and talents that another client has reported. For most of them, a fighter
// that is not on the map drops the rest of the report, as servers expect.
void replayStatusChanges(const StatusChanges& report);
