#pragma once

#include "Protocol/HeroRecords.h"
#include "Protocol/MapRecords.h"
#include "server/AreaStates.h"

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <string_view>

namespace sample {

struct Cell {
    std::uint16_t column = 0;
    std::uint16_t row = 0;
};

// A hero, with all that outlasts a login.
struct Character : AreaStates {
    __SRV_USER_INFO__ info;
    MapInfo map;
    Cell cell;

    std::uint32_t id() const { return static_cast<std::uint32_t>(info.nID); }
    const std::string& name() const { return info.strName.str(); }
};

// High enough for all that the sample offers.
constexpr std::uint8_t kHeroLevel = 30;

struct Account {
    std::uint32_t id = 0;
    std::string name;
    std::string password;
    std::uint32_t key = 0;  // of the last login; the game server asks for it
    std::optional<Character> hero;
};

// Starts with the accounts "sample" and "second", whose passwords are their names and who have heroes.
class Accounts {
public:
    Accounts();

    // Null for an unknown one.
    Account* find(std::string_view name);
    Account* find(std::uint32_t id);
    Account& add(std::string_view name, std::string_view password);
    // The hero's id follows from the account's: 1000001 for the first.
    static Character& addHero(Account& account, std::string_view name, std::uint32_t look,
                              std::uint8_t profession);

    std::deque<Account>& all() { return accounts_; }

private:
    std::deque<Account> accounts_;
};

}  // namespace sample
