#pragma once

class MapLayer;

// What everybody asks of the map. Scripts call these under the same names.

// Null before the first map.
MapLayer* getMapLayer();
// Whether the player has reached the feature with this number.
bool isUnLock(int feature);
// Whether the role fights beside the hero.
bool isParterFighter(unsigned role);
