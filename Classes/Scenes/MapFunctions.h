#pragma once

#include "engine/Geometry.h"

class MainInterface;
class MapLayer;

// What everybody asks of the map. Scripts call most of these under the same names.

// Null until the login has prepared the game.
MapLayer* getMapLayer();
// The parent of the main screen's buttons; null until the hero's record has come.
MainInterface* mainInterface();
// The top left corner of a cell, as a map point.
engine::Point pointOfCell(int column, int row);

// Whether the player has reached the feature with this number.
bool isUnLock(int feature);
// Whether the role fights beside the hero.
bool isParterFighter(unsigned role);
// After a lost battle: advises one of the ways to grow stronger that the player has reached.
void BattleFailure();
