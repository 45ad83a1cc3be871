#include "Data/LanguageTextParser.h"

#include "Core/Digest.h"
#include "Core/Upcalls.h"
#include "Data/TextLines.h"
#include "engine/Missing.h"
#include "vlengine/VLPath.h"

#include <optional>
#include <utility>

using namespace VLEngine;

namespace {

constexpr const char* kShippedSettings = "common/srv.ini";
constexpr const char* kServerKeys[] = {"VorLanAddr", "VorLanPort", "VorUpdateServerIP", "VorUpdateIP",
                                       "AndroidSDPathEx"};

// Returns nothing when there is no such resource.
std::optional<TextMap> parse(const char* name) {
    const VLString* path = VLPath::getResourceFile(nullptr, name);
    if (!path) return std::nullopt;
    return readTextEntries(readText(path->c_str()));
}

// A replacement is there to name other servers. Of the rest, what it leaves out stays as shipped: without
// their key, no table could be read.
std::optional<TextMap> readSettings() {
    std::optional<TextMap> shipped = parse(kShippedSettings);
    std::optional<TextMap> replacement = parse("common/newSrv.ini");
    if (!replacement) replacement = parse("common/../newSrv.ini");
    if (!replacement) return shipped;
    if (shipped) {
        for (const char* key : kServerKeys) shipped->erase(key);
        replacement->merge(*shipped);
    }
    return replacement;
}

}  // namespace

void LanguageTextParser::onSingletonCreated() {
    texts_ = parse("common/zh-cn.ini").value_or(TextMap());
    reloadSrvCfg();
}

const char* LanguageTextParser::valueOfKey(const char* key) const {
    if (!key) return "";
    if (const char* text = valueOr(texts_, key, nullptr)) return text;
    // Layouts may hold their texts in place of keys, and those are not missing.
    if (std::string_view(key).starts_with("str")) engine::logMissing("text", key);
    return key;
}

const char* LanguageTextParser::valueOfKeyForUpdate(const char* key) const {
    return key ? valueOr(settings_, key, key) : "";
}

void LanguageTextParser::reloadSrvCfg() {
    std::optional<TextMap> settings = readSettings();
    if (!settings) {
        reportMissingFile(kShippedSettings);
        return;
    }
    settings_ = std::move(*settings);
    setFileDigestKey(valueOr(settings_, "FileDigestKey", ""));
}
