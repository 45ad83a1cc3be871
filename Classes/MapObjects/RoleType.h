#pragma once

// What an element of the map is: its flag, by which the map layer sorts it into its lists.
enum RoleType : int {
    RoleTypeNone = 0,
    RoleTypeHero = 1,
    RoleTypePet = 2,
    RoleTypeNpc = 8,
    RoleTypeNpcLook = 16,  // only in a LookfaceObject: an NPC with a look that is made for NPCs
    RoleTypePlayer = 64,
    RoleTypeDecoration = 128,
    RoleTypeCompanion = 256,
    RoleTypeFighter = 4096,
};
