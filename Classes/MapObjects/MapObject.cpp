/*
 * Shows a character of the town: its look picks the standing animation, the body and its layers
 * are mirrored to fit the direction, and an image is drawn below the feet. Setting a look goes
 * through the parsers and then setAnimation(), which also adjusts the titles. The first
 * setPosition() loads the shadow, and each one decides the opacity by which draw() shows the
 * shadow or leaves it out. Images of equipment arrive later through callbacks.
 */
#include "MapObjects/MapObject.h"

#include "MapObjects/LookfaceParser.h"
#include "MapObjects/Pet.h"
#include "MapObjects/VLLookfaceParser.h"
#include "UI/Build.h"
#include "engine/Director.h"
#include "engine/TextureCache.h"
#include "vlengine/VLAsyncLoadImage.h"
#include "vlengine/VLMainScene.h"
#include "vlengine/VLTexture2D.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace {

constexpr int kWalkStep = 8;
constexpr std::uint8_t kOpacityBehindObjects = 100;
// A figure has a place for each EquipmentType, and eleven more for effects.
constexpr unsigned char kPartCount = 26;

}  // namespace

MapObject::MapObject() : titleHelper_(engine::make<TitleHelper>()) {}

MapObject::~MapObject() = default;

engine::Ref<engine::Object> MapObject::copyWithZone(engine::CopyZone* zone) {
    return copyAs<MapObject>(zone);
}

bool MapObject::initWithLookfaceObject(int lookface) {
    setMoveInterval(kWalkStep);
    // The look is kept before its animation is found, so on failure getGroupId() answers for the
    // new look while the old animation stays.
    look_ = LookfaceParser::getSingleton()->parser(lookface);
    return initWithLookfaceObjectEx(lookface);
}

bool MapObject::initWithLookfaceObjectEx(int lookface) {
    VLAnimation* standing =
        VLLookfaceParser::getSingleton()->getAnimationByLookfaceAndIndex(static_cast<unsigned>(lookface));
    if (standing) setAnimation(standing);
    return standing != nullptr;
}

void MapObject::face(VLAnimation* animation) const {
    // The images face right, so any other direction mirrors them.
    if (animation) animation->setTransMirror(direction_ != kFacingRight);
}

void MapObject::setAnimation(VLAnimation* animation) {
    face(animation);
    VLRole::setAnimation(animation);
    titleHelper_->ajustTitlePos();
}

void MapObject::setWingsAnimation(VLAnimation* animation) {
    face(animation);
    VLRole::setWingsAnimation(animation);
}

void MapObject::setHorseAnimation(VLAnimation* animation) {
    face(animation);
    VLRole::setHorseAnimation(animation);
}

void MapObject::setSuperWeaponAnimation(VLAnimation* animation) {
    face(animation);
    VLRole::setSuperWeaponAnimation(animation);
}

template <unsigned char Place>
void MapObject::onPartLoaded(engine::Texture* texture) {
    if (texture) setPlaceTexture(Place, texture);
}

void MapObject::setEquipment(unsigned char place, int imageId) {
    // A callback carries no data, so each place has a function of its own.
    constexpr auto kLoaded = []<unsigned char... Places>(std::integer_sequence<unsigned char, Places...>) {
        return std::array{&MapObject::onPartLoaded<Places>...};
    }(std::make_integer_sequence<unsigned char, kPartCount>());

    // Hiding comes first because it needs neither a file nor an animation.
    if (imageId <= 0) return setPlaceTexture(place, VLTexture2D::emptyTexture());
    // The place is an index into the table of callbacks, so 26 and above must stop here.
    if (place >= kPartCount || !getAnimation()) return;
    if (const char* file = uiImagePath(fmt::format("ani/img/{}.png", imageId).c_str()))
        VLAsyncLoadImage::load(file, {this, kLoaded[place]});
}

void MapObject::setDirect(unsigned char direction) {
    // exchange() gives the old direction, so changeDir() runs after the new one is stored, and
    // only when they differ.
    if (std::exchange(direction_, direction) != direction) changeDir();
}

void MapObject::turnTowards(engine::Point target) {
    // A target straight above or below counts as left.
    setDirect(target.x > getPosition().x ? kFacingRight : kFacingLeft);
}

Pet* MapObject::getShowPet() const {
    return static_cast<Pet*>(showPet_.get());
}

void MapObject::setShowPet(Pet* pet) {
    showPet_ = pet;
}

// A copy shares the title node of its original, so the node is bound only when it is used.
TitleHelper& MapObject::titles() {
    titleHelper_->blindTitle(getTitleNode());
    return *titleHelper_;
}

void MapObject::setFootImage(const char* image, float lift) {
    const char* file = uiImagePath(image);
    engine::Texture* texture = file ? engine::director()->textures().addImage(file) : nullptr;
    // A missing image leaves the one from before in place.
    if (!texture) return;
    footImage_.emplace(texture);
    // draw() subtracts this point from the position: an image of 100 by 60 with a lift of 50 has
    // (50, 80) and so sits 50 pixels higher than without.
    footImageCenter_ = footImage_->pictureSize().middle() + engine::Point{0, lift};
}

void MapObject::setPosition(engine::Point position) {
    // An image set earlier, such as that for a mount, is kept.
    if (!footImage_) setFootImage(kShadowImage, 0);
    VLRole::setPosition(position);

    // Houses are part of the ground's image, so whoever stands behind one shows through it, as fighters do.
    engine::Color color = getColor();
    color.a = getMainScene() && getMainScene()->isObjectMaskPos(position) ? kOpacityBehindObjects
                                                                          : engine::kWhite.a;
    setColor(color);
}

void MapObject::draw() {
    const VLMainScene* map = getMainScene();
    if (footImage_ && map) {
        const float pixels = engine::director()->contentScaleFactor();
        engine::Point mountOffset = getPrestigeOffsetPos();
        // The offset is for images that aren't mirrored, so it flips along with the body.
        if (getAnimation() && getAnimation()->getTransMirror()) mountOffset.x = -mountOffset.x;
        footImage_->setViewportSize(map->getMapSize() * pixels);
        footImage_->setPosition(getPosition() * pixels - footImageCenter_ + mountOffset);
    }
    // A figure behind a house has an opacity of 100 and casts no shadow. Otherwise the shadow is
    // drawn first, to lie under the figure.
    if (footImage_ && getColor().a == engine::kWhite.a) footImage_->draw();
    VLRole::draw();
}
