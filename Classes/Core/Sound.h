#pragma once

// Music and effects of the game and its scripts. Names are those of files in "common/Audio/".

// The name is remembered as the last music, also while music is off.
void playBackgroundMusic(const char* name, bool loop);
// Plays the last music again from its beginning, looping.
void playLastBackgroudMusc();
void stopBackgroundMusic(bool releaseData);

// Returns the id for stopEffect(), or 0 when nothing plays.
unsigned playEffectMusic(const char* name);
void stopEffect(unsigned id);

bool isMusicExist(const char* name);

// Switching music on plays the last one again.
void setBackGroundMusicEnable(bool enabled);
// Switches effects on or off, the sounds of buttons and windows too.
void setEffectMusicEnable(bool enabled);
bool getEffectMusicEnable();
