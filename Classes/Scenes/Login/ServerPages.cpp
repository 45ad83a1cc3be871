/*
 * Sorts a server list into tabs of indices into the caller's span, which fit only the list they
 * were made from, in a fixed order: recommended, marked, number ranges from the highest down, test
 * server.
 */
#include "Scenes/Login/ServerPages.h"

#include "Data/LanguageTextParser.h"

#include <algorithm>

using VLEngine::VLString;

namespace {

constexpr int kRecommendedCount = 2;

std::vector<int> indicesBetween(int first, int end) {
    std::vector<int> indices;
    for (int index = first; index < end; ++index) indices.push_back(index);
    return indices;
}

std::vector<int> markedServers(std::span<const __NEWSERVER_INFO__> servers) {
    std::vector<int> marked;
    // Stops at eight, so further marked servers appear only in the other tabs.
    for (std::size_t index = 0; index < servers.size() && marked.size() < ServerPage::kMaxServers; ++index)
        if (servers[index].displayName.find(languageText("str9373")) != VLString::kNotFound)
            marked.push_back(static_cast<int>(index));
    return marked;
}

}  // namespace

std::vector<ServerPage> serverPages(std::span<const __NEWSERVER_INFO__> servers, bool endsWithTestServer) {
    const int count = static_cast<int>(servers.size());
    std::vector<ServerPage> pages{
        {languageText("strcf032"), indicesBetween(0, std::min(count, kRecommendedCount))}};
    if (auto marked = markedServers(servers); !marked.empty())
        pages.push_back({languageText("str9372"), marked});

    // Server number n has the index numbered - n.
    const int numbered = endsWithTestServer ? count - 1 : count;
    for (int highest = numbered; highest > 0;) {
        // With 20 numbered servers the first range is 17 to 20, since 20 - 19 % 8 is 17, and takes
        // the indices 0 to 3; then come 9-16 and 1-8. Only the highest range can hold fewer than
        // eight.
        const int lowest = highest - (highest - 1) % ServerPage::kMaxServers;
        const VLString range = lowest == highest ? VLString(lowest) : VLString(lowest) + "-" + highest;
        pages.push_back(
            {range + languageText("strcf034"), indicesBetween(numbered - highest, numbered - lowest + 1)});
        highest = lowest - 1;
    }
    if (endsWithTestServer && count > 0) pages.push_back({languageText("strcf033"), {count - 1}});
    return pages;
}
