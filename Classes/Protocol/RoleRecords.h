#pragma once

#include "Protocol/Fields.h"

// What the role, partner and skill windows hear from the game server.

// A role's attributes as one marked-up text.
struct LifeText {
    std::int32_t role = 0;
    VLEngine::VLString text;
    std::int32_t face = 0;
    static void fields(auto& r, const auto& field) { field(r.role, r.text, r.face); }
};

// A role's attributes in the order of their cells.
struct LifeValues {
    std::int32_t role = 0;
    std::int32_t face = 0;
    std::array<std::int32_t, 25> values{};
    static void fields(auto& r, const auto& field) { field(r.role, r.face, r.values); }
};

// The hero's currencies.
struct HeroWealth {
    std::uint8_t unused = 0;
    std::array<std::int32_t, 11> values{};
    VLEngine::VLString unusedText = {};
    static void fields(auto& r, const auto& field) { field(r.unused, r.values, r.unusedText); }
};

using TrainedValues = std::array<std::int32_t, 4>;
// A state of attribute training: the role can't be trained further.
constexpr std::uint8_t kTrainingFinished = 1;

struct TrainingMode {
    std::uint8_t costKind = 0;
    std::uint8_t index = 0;
    std::int32_t cost = 0;
    static void fields(auto& r, const auto& field) { field(r.costKind, r.index, r.cost); }
};

// What training has brought a role so far, and the ways to go on.
struct TrainingOffer {
    std::uint32_t role = 0;
    TrainedValues bonuses{};
    std::vector<TrainingMode> modes;
    std::uint8_t state = 0;
    static void fields(auto& r, const auto& field) {
        field(r.role, r.bonuses, counted<std::uint8_t>(r.modes), r.state);
    }
};

// Values that were rolled or saved.
struct TrainingResult {
    std::uint32_t role = 0;
    TrainedValues values{};
    std::uint8_t state = 0;
    static void fields(auto& r, const auto& field) { field(r.role, r.values, r.state); }
};

struct _stMedicineInfo_ {
    std::uint8_t id = 0;
    std::uint32_t reserved = 0;
    std::uint8_t used = 0;
    std::uint8_t maximum = 0;
    std::uint8_t usable = 0;
    VLEngine::VLString tip;
    std::int32_t icon = 0;
    static void fields(auto& r, const auto& field) {
        field(r.id, r.reserved, r.used, r.maximum, r.usable, r.tip, r.icon);
    }
};

// One category of a role's medicines.
struct MedicineList {
    std::uint32_t role = 0;
    VLEngine::VLString unusedText1 = {};
    std::uint8_t page = 0;
    VLEngine::VLString unusedText2 = {};
    std::uint16_t unusedValue = 0;
    std::vector<_stMedicineInfo_> medicines;
    static void fields(auto& r, const auto& field) {
        field(r.role, r.unusedText1, r.page, r.unusedText2, r.unusedValue,
              counted<std::uint8_t>(r.medicines));
    }
};

enum class RecruitState : std::uint8_t { Unavailable, MayJoin, MayReturn };

// A partner who can be recruited.
struct __PartnerInfo__ {
    std::uint32_t id = 0;
    VLEngine::VLString name;
    VLEngine::VLString profession;
    std::uint8_t number = 0;
    RecruitState state{};
    VLEngine::VLString text1;
    VLEngine::VLString text2;
    std::int32_t face = 0;
    std::uint8_t mark = 0;
    std::uint8_t reserved = 0;
    static void fields(auto& r, const auto& field) {
        field(r.id, r.name, r.profession, r.number, r.state, r.text1, r.text2, r.face, r.mark, r.reserved);
    }
};

struct RecruitList {
    std::array<std::uint8_t, 7> unusedHeader{};
    std::vector<__PartnerInfo__> recruits;
    static void fields(auto& r, const auto& field) {
        field(r.unusedHeader, counted<std::uint8_t>(r.recruits));
    }
};

struct _stSkill_ {
    std::int32_t icon = 0;
    std::uint32_t id = 0;
    VLEngine::VLString name;
    std::uint8_t level = 0;
    std::uint8_t reserved = 0;
    bool isUpgradable = false;
    VLEngine::VLString tip;
    static void fields(auto& r, const auto& field) {
        field(r.icon, r.id, r.name, r.level, r.reserved, r.isUpgradable, r.tip);
    }
};

struct SkillList {
    std::uint32_t owner = 0;
    std::vector<_stSkill_> skills;
    static void fields(auto& r, const auto& field) { field(r.owner, counted<std::uint8_t>(r.skills)); }
};

// A skill that was studied, and which of the others can be upgraded now.
struct SkillUpdate {
    struct Other {
        std::uint32_t id = 0;
        bool isUpgradable = false;
        static void fields(auto& r, const auto& field) { field(r.id, sentAs<std::uint16_t>(r.isUpgradable)); }
    };
    std::uint32_t oldId = 0;
    _stSkill_ skill;
    std::vector<Other> others;
    static void fields(auto& r, const auto& field) {
        field(r.skill.name, r.oldId, r.skill.id, r.skill.level, sentAs<std::uint16_t>(r.skill.isUpgradable),
              r.skill.icon, r.skill.tip, counted<std::uint8_t>(r.others));
    }
};

// The sub-commands of _MSG_TRAINING.
enum class OnlineTraining : std::uint16_t { Start = 3, Progress = 6, Stop = 9, Summary = 11 };
constexpr MessageId messageOf(OnlineTraining) {
    return _MSG_TRAINING;
}

struct OnlineTrainingProgress {
    std::uint32_t secondsLeft = 0;
    std::uint32_t experience = 0;  // gained so far
    std::uint8_t unused = 0;
    static void fields(auto& r, const auto& field) { field(r.secondsLeft, r.experience, r.unused); }
};
