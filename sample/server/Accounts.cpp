/*
 * Keeps the accounts in memory and gives their heroes starting values. An account's id is its
 * place in the deque plus one, which makes the search by id a mere index and means that accounts
 * may only be appended, never removed or reordered. The constructor uses add() and addHero() for
 * the two accounts that exist from the start.
 */
#include "server/Accounts.h"

#include <algorithm>

namespace sample {

namespace {

constexpr std::int32_t kHeroIdBase = 1'000'000;
constexpr std::uint32_t kSoldierLook = 111010;
// The text of the language key "str5001", which tells the client that there is no tribe.
constexpr const char* kNoTribe = "无";

}  // namespace

Accounts::Accounts() {
    addHero(add("sample", "sample"), "Arin", kSoldierLook, 1);
    addHero(add("second", "second"), "Bob", kSoldierLook, 1);
}

Account* Accounts::find(std::string_view name) {
    const auto account = std::ranges::find(accounts_, name, &Account::name);
    return account == accounts_.end() ? nullptr : &*account;
}

Account* Accounts::find(std::uint32_t id) {
    // Id 0 and ids past the end give null; id 2 gives accounts_[1].
    return id >= 1 && id <= accounts_.size() ? &accounts_[id - 1] : nullptr;
}

Account& Accounts::add(std::string_view name, std::string_view password) {
    // Appending to a deque leaves references to earlier accounts valid.
    Account& account = accounts_.emplace_back();
    // Counted after the append, so the first id is 1.
    account.id = static_cast<std::uint32_t>(accounts_.size());
    account.name = name;
    account.password = password;
    return account;
}

Character& Accounts::addHero(Account& account, std::string_view name, std::uint32_t look,
                             std::uint8_t profession) {
    // Replaces any hero the account already has.
    __SRV_USER_INFO__& info = account.hero.emplace().info;
    info.nID = kHeroIdBase + static_cast<std::int32_t>(account.id);
    info.strName = name;
    info.dwLookFace = look;
    info.nHeadImg = static_cast<std::int32_t>(look);
    info.ucProfession = profession;
    info.usHair = 1;
    info.ucLevel = kHeroLevel;
    info.usGridLevel = 20;
    info.ucEudPackSize = 4;
    info.nMaxLife = 6000;
    info.dwMoney = 5000;
    info.dwMaxExp = 1000;
    info.nTiredness = 50;
    info.nAtk = info.nSkillAtk = 500;
    info.usElever = 2;
    info.szTribeName = kNoTribe;
    info.ucMaxMapLine = 1;
    info.nGameId = info.serverID = info.idGameServer = 1;
    return *account.hero;
}

}  // namespace sample
