// A walk leads over the map's cells to a point, in steps of a fixed length.
#include "DesignUnits.h"
#include "VLRole.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "engine/Scheduler.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace VLEngine {

namespace {

constexpr float kStepSeconds = 1.0F / 30;
constexpr int kLongestStep = 10'000;  // pixels, longer than any way on a map
constexpr int kWalkBegan = 0;
constexpr int kWalkEnded = 1;

bool hasDoubleSteps() {
    return isLargeDisplay() && engine::director()->contentScaleFactor() == 1;
}

// From one coordinate towards another.
float stepTowards(float from, float to, int length) {
    return from < to ? from + static_cast<float>(length) : from - static_cast<float>(length);
}

// All cells off the map are blocked. So a search for a free one finds the same from just beside the map as
// from far away, where it would take seconds.
engine::Point besideMap(engine::Point target, engine::Size map, engine::Size cell) {
    const auto nearer = [](float at, float mapSide, float cellSide) {
        return std::fmax(-cellSide, std::fmin(at, mapSide + cellSide));  // also for what is no number
    };
    return {nearer(target.x, map.width, cell.width), nearer(target.y, map.height, cell.height)};
}

engine::Point cellPoint(int column, int row) {
    return {static_cast<float>(column), static_cast<float>(row)};
}

}  // namespace

void VLRole::setMoveInterval(int step) {
    step = std::clamp(step, 0, kLongestStep);
    moveInterval_ = hasDoubleSteps() ? step * 2 : step;
    diagonalInterval_ = static_cast<int>(moveInterval_ / std::numbers::sqrt2);
}

int VLRole::getMoveInterval() const {
    return hasDoubleSteps() ? moveInterval_ / 2 : moveInterval_;
}

bool VLRole::isValidOfCell(VLAStart* finder, int column, int row) {
    const VLMainScene* map = getMainScene();
    return map && !map->isPassMaskCell(static_cast<unsigned>(column), static_cast<unsigned>(row));
}

engine::Point VLRole::cellOfPos(engine::Point position) const {
    const VLMainScene* map = getMainScene();
    if (!map) return {};
    const engine::Size cell = map->getCellSize();
    return {position.x / cell.width, position.y / cell.height};
}

bool VLRole::isValidOfPos(engine::Point position) {
    const engine::Point cell = cellOfPos(position);
    return isValidOfCell(&finder_, static_cast<int>(cell.x), static_cast<int>(cell.y));
}

bool VLRole::isPosInCell(engine::Point position, int column, int row) const {
    const engine::Point cell = cellOfPos(position);
    return getMainScene() && static_cast<int>(cell.x) == column && static_cast<int>(cell.y) == row;
}

std::optional<engine::Point> VLRole::getNearValidCell(engine::Point from, engine::Point to) {
    const int fromColumn = static_cast<int>(from.x);
    const int fromRow = static_cast<int>(from.y);
    const int toColumn = static_cast<int>(to.x);
    const int toRow = static_cast<int>(to.y);
    if (fromColumn == toColumn && fromRow == toRow) return std::nullopt;

    const int down = fromRow < toRow ? 1 : -1;
    for (int row = fromRow; row != toRow + down; row += down)
        if (isValidOfCell(&finder_, fromColumn, row)) return cellPoint(fromColumn, row);
    const int right = fromColumn < toColumn ? 1 : -1;
    for (int column = fromColumn; column != toColumn; column += right)
        if (isValidOfCell(&finder_, column, toRow)) return cellPoint(column, toRow);
    return std::nullopt;
}

void VLRole::moveToPosition(engine::Point target) {
    const VLMainScene* map = getMainScene();
    if (!map || !map->getMap()) return;
    const engine::Size cellSize = map->getCellSize();
    const engine::Point here = cellOfPos(besideMap(getPosition(), map->getMapSize(), cellSize));
    target = besideMap(target, map->getMapSize(), cellSize);
    engine::Point cell = cellOfPos(target);
    if (!isValidOfPos(target)) {
        const auto near = getNearValidCell(cell, here);
        if (!near) return;
        cell = *near;
        target = {(cell.x + 0.5F) * cellSize.width, (cell.y + 0.5F) * cellSize.height};
    }

    // From the target to the role, since the path then leads the other way. Without one, a walk that is under
    // way keeps its path and its destination.
    finder_.setDelegate(this);
    finder_.setRowCount(map->getMap()->rows);
    const VLPathNode* path = finder_.findPath(static_cast<int>(cell.x), static_cast<int>(cell.y),
                                              static_cast<int>(here.x), static_cast<int>(here.y));
    if (!path) return;
    pathNode_ = path;
    destination_ = target;
    // Whoever hears of the walk may take the role off its map.
    const engine::Ref<VLRole> alive = this;
    callMoveHandler(kWalkBegan);
    if (getIsWalk()) return;
    beginMove();
    setIsWalk(true);
    engine::director()->scheduler().schedule({this, &VLRole::updatePos}, kStepSeconds);
    updatePos(0);
}

void VLRole::updatePos(float seconds) {
    if (getPosition() == destination_ || !pathNode_) {
        moveEnded();
        return;
    }
    if (pathNode_->next && isPosInCell(getPosition(), pathNode_->column, pathNode_->row))
        pathNode_ = pathNode_->next;
    nearToPos(pathNode_->next ? wayPoint() : destination_);
}

// The middle of the next cell; in the same column or row, the role keeps its line.
engine::Point VLRole::wayPoint() const {
    const VLMainScene* map = getMainScene();
    if (!map) return getPosition();
    const engine::Size cell = map->getCellSize();
    engine::Point point{(static_cast<float>(pathNode_->column) + 0.5F) * cell.width,
                        (static_cast<float>(pathNode_->row) + 0.5F) * cell.height};
    const engine::Point here = cellOfPos(getPosition());
    if (static_cast<int>(here.x) == pathNode_->column)
        point.x = getPosition().x;
    else if (static_cast<int>(here.y) == pathNode_->row)
        point.y = getPosition().y;
    return point;
}

void VLRole::nearToPos(engine::Point target) {
    const std::optional<engine::Point> step = nextStep(target);
    if (!step) return;  // blocked for now
    willSetPosition(*step);
    setPosition(*step);
}

std::optional<engine::Point> VLRole::nextStep(engine::Point target) {
    const engine::Point here = getPosition();
    const auto length = static_cast<float>(moveInterval_);
    if (engine::distance(here, target) < length) return target;

    std::optional<engine::Point> best;
    // Of equally good steps the first one is taken.
    const auto consider = [&](engine::Point step) {
        const bool isBetter = !best || engine::distance(step, target) < engine::distance(*best, target);
        if (isBetter && canStepTo(step)) best = step;
    };
    if (here.x != target.x && here.y != target.y)
        consider({stepTowards(here.x, target.x, diagonalInterval_),
                  stepTowards(here.y, target.y, diagonalInterval_)});
    if (here.x != target.x) consider({stepTowards(here.x, target.x, moveInterval_), here.y});
    if (here.y != target.y) consider({here.x, stepTowards(here.y, target.y, moveInterval_)});

    // Deep in a corner, every full step leads past the target into a wall.
    const bool isNear = std::abs(target.x - here.x) < length && std::abs(target.y - here.y) < length;
    if (!best && isNear) consider(target);
    return best;
}

// Who was pushed into a blocked cell may walk out of it.
bool VLRole::canStepTo(engine::Point position) {
    const engine::Point here = cellOfPos(getPosition());
    return isValidOfPos(position) ||
           isPosInCell(position, static_cast<int>(here.x), static_cast<int>(here.y));
}

void VLRole::moveEnded() {
    const engine::Ref<VLRole> alive = this;
    engine::director()->scheduler().unschedule({this, &VLRole::updatePos});
    setIsWalk(false);
    endMove();
    callMoveHandler(kWalkEnded);
}

void VLRole::stopMove() {
    forgetPath();
    moveEnded();
}

void VLRole::forgetPath() {
    finder_.clearNodes();
    pathNode_ = nullptr;
    destination_ = getPosition();
}

void VLRole::callMoveHandler(int event) const {
    if (moveHandler_ != 0 && engine::scripts()) engine::scripts()->callHandler(moveHandler_, getTag(), event);
}

}  // namespace VLEngine
