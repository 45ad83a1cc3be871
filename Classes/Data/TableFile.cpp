/*
 * Reads the raw file text, then descrambles it in place with a key made from the language
 * settings.
 */
#include "Data/TableFile.h"

#include "Data/LanguageTextParser.h"

std::string readTableFile(const char* path) {
    std::string text = readText(path);
    scramble(text, tableKey(LanguageTextParser::getSingleton()->settings()));
    return text;
}
