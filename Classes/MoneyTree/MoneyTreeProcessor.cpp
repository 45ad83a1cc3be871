/*
 * Passes money tree messages in both directions: one handler takes the incoming commands, and a
 * set of short functions builds the outgoing ones. The handler reads the command number and hands
 * on the stream with the rest unread, so the receiver continues from there. Open creates the
 * window and fills it, three commands go to a window that is already open, and other numbers are
 * routed to script. Nothing is remembered between a request and its reply.
 */
#include "MoneyTree/MoneyTreeProcessor.h"

#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "MoneyTree/MoneyTreeController.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"
#include "vlengine/VLMessageCenter.h"

using namespace VLEngine;

namespace {

using Command = MoneyTreeCommand;

constexpr std::uint8_t kZero = 0;

// Consulted for commands without a case in processMoneyTreeCmd; a number that gets its own case
// there no longer reaches this table.
constexpr ScriptRoute kScriptRoutes[] = {
    {17, LuaData_MSGMONEYTREEACTION_OPENMENU},  {18, LuaData_MSGMONEYTREEACTION_PLANTTREE},
    {19, LuaData_MSGMONEYTREEACTION_GETREWARD}, {20, LuaData_MSGMONEYTREEACTION_SPEEDUP},
    {21, LuaData_MSG_SG_ACTION_MONEYTREEINFO},  {24, LuaData_MSG_SG_ACTION_MONEYGUARD_AWARD},
    {25, LuaData_MSG_SG_ACTION_GOLDGUARDREWARD}};

// The message is dropped when the window is open already.
void openWindow(VLDataTransStream& message) {
    if (auto* window =
            dynamic_cast<MoneyTreeController*>(ControllerFactory::pushControllerByTag(kMoneyTreeWindow)))
        window->fillField(message);
}

// Without an open window the message is dropped. The Ref holds on to the controller while the read
// method runs.
void tellWindow(void (MoneyTreeController::*read)(VLDataTransStream&), VLDataTransStream& message) {
    if (const engine::Ref<MoneyTreeController> window = MoneyTreeController::open())
        (window.get()->*read)(message);
}

}  // namespace

MoneyTreeProcessor::MoneyTreeProcessor() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_MONEYTREE,
                                                   {this, &MoneyTreeProcessor::processMoneyTreeCmd});
}

MoneyTreeProcessor::~MoneyTreeProcessor() {
    // The message centre may be gone first at shutdown. While it exists, the handler bound to this
    // object must be taken out.
    if (VLMessageCenter::hasSingleton()) VLMessageCenter::getSingleton()->unregistCommandForTarget(this);
}

void MoneyTreeProcessor::processMoneyTreeCmd(VLDataTransStream& message) {
    // Comes before the dispatch, so the indicator also ends for replies that are dropped or go to
    // script.
    endWaiting();
    const int command = message.readUShort();
    switch (static_cast<Command>(command)) {
        case Command::Open:
            return openWindow(message);
        case Command::Seed:
            return tellWindow(&MoneyTreeController::setSeedInfo, message);
        case Command::BatchSeed:
            return tellWindow(&MoneyTreeController::setBatchInfo, message);
        case Command::Harvest:
            return tellWindow(&MoneyTreeController::upDateField, message);
        default:
            return routeToScript(kScriptRoutes, command, message);
    }
}

void MoneyTreeProcessor::sendRequestField() {
    request(makeMessage(Command::Open));
}

// Carries no field number, so the caller cannot choose which field opens.
void MoneyTreeProcessor::sendOpenField() {
    request(makeMessage(Command::OpenField, kZero));
}

void MoneyTreeProcessor::sendUplevelField() {
    request(makeMessage(Command::UpgradeField, kZero));
}

void MoneyTreeProcessor::sendResetField(int field) {
    request(makeMessage(Command::ResetField, kZero, field));
}

void MoneyTreeProcessor::sendHarvest(unsigned char field) {
    request(makeMessage(Command::Harvest, field));
}

void MoneyTreeProcessor::sendBuySeed() {
    send(makeMessage(Command::BuySeed, kZero));
}

void MoneyTreeProcessor::sendRequestSeedInfo(unsigned char field, unsigned char kind) {
    request(makeMessage(Command::AskSeed, field, kind));
}

// Goes out under the same command that brings the seed's data in, unlike sendRequestSeedInfo,
// which uses AskSeed.
void MoneyTreeProcessor::sendRefreshSeedQuality(int field, int kind, int mode) {
    request(makeMessage(Command::Seed, kZero, field, kind, mode));
}

void MoneyTreeProcessor::sendSowSeed(unsigned int partner, int field, int kind) {
    request(makeMessage(Command::Sow, kZero, partner, field, kind));
}

void MoneyTreeProcessor::sendOpenBatchWnd(unsigned char kind) {
    request(makeMessage(Command::AskBatch, kind));
}

void MoneyTreeProcessor::sendBatchSowSeed(unsigned int partner, int kind) {
    request(makeMessage(Command::SowAll, kZero, partner, kind));
}
