// The requests of Core/Requests.h that depend on how far the hero has come.
#include "Core/Requests.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/SocialCommands.h"
#include "Scenes/MapFunctions.h"
#include "UI/Messages.h"

using VLEngine::VLString;

void gluaLookOtherPlayerInfo(unsigned int /*playerId*/, const char* name) {
    constexpr int kMinLevel = 30;
    constexpr const char* kLevelTooLowKey = "str0510";
    // Missing hero data counts as a level that is too low. Level 29 gets the message, level 30
    // passes.
    if (!heroInfo() || heroInfo()->ucLevel < kMinLevel) return showMessage(languageText(kLevelTooLowKey));
    if (name) request(makeMessage(PlayerQuery::Details, 0, 0, VLString(name)));
}

void gaddFriend(unsigned int playerId, const char* name) {
    constexpr int kFriendsFeature = 45;
    constexpr const char* kFriendsNotOpenKey = "str3171";
    if (!isUnLock(kFriendsFeature)) return showMessage(languageText(kFriendsNotOpenKey));
    // The name is tested last, so a locked feature is reported even for a null name. With the
    // feature open, a null name sends nothing and shows nothing.
    if (name) send(makeMessage(FriendCommand::Add, playerId, VLString(name)));
}
