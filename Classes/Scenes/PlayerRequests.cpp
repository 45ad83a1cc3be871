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
    if (!heroInfo() || heroInfo()->ucLevel < kMinLevel) return showMessage(languageText("str0510"));
    if (name) request(makeMessage(PlayerQuery::Details, 0, 0, VLString(name)));
}

void gaddFriend(unsigned int playerId, const char* name) {
    constexpr int kFriendsFeature = 45;
    if (!isUnLock(kFriendsFeature)) return showMessage(languageText("str3171"));
    if (name) send(makeMessage(FriendCommand::Add, playerId, VLString(name)));
}
