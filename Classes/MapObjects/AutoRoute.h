#pragma once

#include "Protocol/MapRecords.h"

#include <deque>

// The way that the hero follows by himself: a route from the server, or the walk to an NPC who was tapped.
struct AutoRoute {
    std::deque<RouteLeg> m_route;  // the legs that are still to be taken
    RouteLeg m_curLeg;
    std::uint32_t m_dwRouteTarget = 0;  // an NPC when above 1
    std::uint32_t m_dwIDCopy = 0;
    bool m_bAutoWork = false;  // the hero is on his way along m_curLeg
    // The legs were recorded for the walk that is under way, so its end is the time to talk to the target.
    bool talksWhenWalkEnds = false;
};
