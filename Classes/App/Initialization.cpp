// The beginning and the end of the game proper.
#include "App/Initialization.h"

#include "Battle/Results/BattleRewardProcessor.h"
#include "Bridge/StartSteps.h"
#include "Chat/ChatProcessor.h"
#include "Data/NewTableParser.h"
#include "Data/TableParser.h"
#include "Items/EquipMadeProcessor.h"
#include "Items/ItemProcessor.h"
#include "MapObjects/LookfaceParser.h"
#include "MapObjects/VLLookfaceParser.h"
#include "MoneyTree/MoneyTreeProcessor.h"
#include "Roles/OnlineLevelUpProcessor.h"
#include "Roles/SkillStudyUpgradeProcessor.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/Login/NetException.h"
#include "ScriptSupport/FileTransport.h"
#include "ScriptSupport/ScriptRequest.h"
#include "Shops/ShopProcessor.h"
#include "VLActivityIndicator.h"
#include "engine/Audio.h"
#include "engine/Director.h"

// Processors register their message handlers when they are created.
void initialization() {
    NetException::getSingleton()->init();
    VLEngine::VLActivityIndicator::getSingleton()->init();
    // Where the result of getSingleton() is dropped, the call serves only to create the object, so
    // removing a line that looks idle would leave that processor's messages without a handler.
    FileTransport::getSingleton();
    ScriptRequest::getSingleton();
    // The launch has already asked for this one in AppDelegate, before the update scene started.
    ChatProcessor::getSingleton();
    GameCommonMsgRecive::getSingleton();
    ItemProcessor::getSingleton();
    EquipMadeProcessor::getSingleton();
    BattleRewardProcessor::getSingleton();
    MoneyTreeProcessor::getSingleton();
    ShopProcessor::getSingleton();
    OnlineLevelUpProcessor::getSingleton();
    TableParser::getSingleton();
    // Unlike TableParser above, this parser takes a separate Init() call.
    NewTableParser::getSingleton()->Init();
    SkillStudyUpgradeProcessor::getSingleton();
    VLLookfaceParser::getSingleton()->preLoadLookfaceDict();
    // The returned dictionaries are not used here; both calls are made for what they do inside.
    LookfaceParser::getSingleton()->getLookFaceDict();
    LookfaceParser::getSingleton()->getAniOffserDict();
}

// The shell hears of the exit first. Music and effects are then stopped, each by its own call,
// before the audio is ended, and the director ends last.
void exitGame() {
    report(KitEvent::GameExits);
    VLPay::getSingleton()->adExitGame();
    engine::Audio& audio = engine::Audio::audio();
    audio.stopBackgroundMusic();
    audio.stopAllEffects();
    audio.end();
    engine::director()->end();
}
