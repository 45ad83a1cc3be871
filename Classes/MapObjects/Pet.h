#pragma once

#include "MapObjects/MapObject.h"
#include "Protocol/HeroRecords.h"

// A player's pet on the town map. Without a record its getters give 0.
class Pet : public MapObject {
public:
    void updateWithServerInfo(const __SRV_EUDEMON_INFO__& info) { info_ = info; }
    // Fails without a record, and when the look has no animation.
    bool init() override;

    unsigned getID() const { return info_ ? info_->nID : 0; }
    unsigned getOwnerID() const { return info_ ? info_->idOwner : 0; }
    unsigned getFightFlag() const { return info_ ? info_->dwFightFlag : 0; }
    int getLevel() const { return info_ ? static_cast<std::int16_t>(info_->usLevel) : 0; }
    int getEudemonType() const { return info_ ? static_cast<std::int16_t>(info_->usEudemonType) : 0; }
    long getDeadTime() const { return deadTime_; }
    void setDeadTime(long time) { deadTime_ = time; }

private:
    long deadTime_ = 0;
    std::optional<__SRV_EUDEMON_INFO__> info_;
};
