#include "Data/LanguageTextParser.h"

#include "Battle/State/NewBattleMessage.h"
#include "Core/Digest.h"
#include "Data/TextLines.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

void LanguageTextParser::onSingletonCreated() {
    if (const VLString* path = VLPath::getResourceFile(nullptr, "common/zh-cn.ini"))
        texts_ = readTextEntries(readText(path->c_str()));
    reloadSrvCfg();
}

const char* LanguageTextParser::valueOfKey(const char* key) const {
    return key ? valueOr(texts_, key, key) : "";
}

const char* LanguageTextParser::valueOfKeyForUpdate(const char* key) const {
    return key ? valueOr(settings_, key, key) : "";
}

void LanguageTextParser::reloadSrvCfg() {
    for (const char* name : {"common/newSrv.ini", "common/../newSrv.ini", "common/srv.ini"}) {
        if (const VLString* path = VLPath::getResourceFile(nullptr, name)) {
            settings_ = readTextEntries(readText(path->c_str()));
            setFileDigestKey(valueOr(settings_, "FileDigestKey", ""));
            return;
        }
    }
    NewBattleMessage::getSingleton()->sendResCheckInfo("common/srv.ini");
}
