#include "VLNode.h"

#include "VLBaseScene.h"
#include "engine/Director.h"
#include "engine/ParticleSystem.h"
#include "engine/TextureCache.h"
#include "vlengine/VLDraw.h"
#include "vlengine/VLPath.h"

namespace VLEngine {

VLRuntimeClass VLNode::classVLNode("VLNode", sizeof(VLNode), nullptr);

VLNode::VLNode() {
    engine::director()->scheduler().schedule({this, &VLNode::doCleanupIfNotBeAdded}, 0);
}

VLNode::~VLNode() {
    if (!particleHolder_) return;
    particleHolder_->onExit();
    particleHolder_->cleanup();
}

bool VLNode::init() {
    if (std::exchange(initialised_, true)) return false;
    setContentSize(engine::director()->windowSize());
    setIsRelativeAnchorPoint(true);
    setAnchorPoint({0, 0});
    setPosition(0, 0);
    return true;
}

bool VLNode::isKindOfClass(const VLRuntimeClass* record) const {
    for (const VLRuntimeClass* own = getRuntimeClass(); own; own = own->m_pBaseClass)
        if (own == record) return true;
    return false;
}

void VLNode::addChild(VLNode* child) {
    if (child) addChild(child, child->getZOrder(), child->getTag());
}

void VLNode::addChild(VLNode* child, int zOrder) {
    if (child) addChild(child, zOrder, child->getTag());
}

void VLNode::addChild(VLNode* child, int zOrder, int tag) {
    engine::Layer::addChild(child, zOrder, tag);
    touchClipChanged_ = true;
}

VLNode* VLNode::getChildByTag(int tag) {
    return tag == kNoTag ? nullptr : static_cast<VLNode*>(engine::Layer::getChildByTag(tag));
}

bool VLNode::isShown() const {
    for (const engine::Node* node = this; node; node = node->getParent())
        if (!node->getIsVisible()) return false;
    return true;
}

void VLNode::setColor(engine::Color color) {
    color_ = color;
    forEachChild([color](VLNode& child) { child.takeColorFromParent(color); });
}

void VLNode::setScriptContent(std::span<const std::byte> content) {
    // The bytes may be this node's own.
    if (!content.empty()) scriptContent_ = std::vector(content.begin(), content.end());
}

void VLNode::createParticleMeteor(const char* textureFile, const char* particleFile) {
    if (!textureFile || !particleFile) return;
    const VLString* texturePath = VLPath::getResourceFile(nullptr, textureFile);
    const VLString* particlePath = VLPath::getResourceFile(nullptr, particleFile);
    if (!texturePath || !particlePath) return;

    if (particleHolder_) {
        particleHolder_->removeAllChildrenWithCleanup(true);
    } else {
        particleHolder_ = engine::Node::node();
        particleHolder_->setAnchorPoint({0.5F, 0.5F});
        particleHolder_->setContentSize(storedContentSize());
    }

    engine::Texture* texture = engine::director()->textures().addImage(texturePath->c_str());
    if (!texture) return;
    auto* particles = engine::make<engine::ParticleSystem>();
    particles->setTexture(texture);
    if (!particles->initWithFile(particlePath->c_str())) return;
    particles->setAnchorPoint({0.5F, 0});
    particles->setPosition({particleHolder_->getContentSize().width / 2, 0});
    particles->setScale(1.5F);
    particleHolder_->addChild(particles);
    particleHolder_->onEnter();
}

VLString VLNode::getUIlist(const VLNode* node) {
    const VLBaseScene* scene = VLBaseScene::getRunningScene();
    if (!scene || !node || node == scene->getUINode()) return {};
    VLString path = node->getTag();
    for (engine::Node* parent = node->getParent(); parent && parent != scene->getUINode();
         parent = parent->getParent()) {
        // What a scrolling box shows lies in a part of it that getChildByTag() doesn't know.
        engine::Node* above = parent->getParent();
        if (!above || above->getChildren()->contains(parent)) path = VLString(parent->getTag()) + "-" + path;
    }
    return path;
}

void VLNode::undoCleanupIfNotBeAdded() {
    engine::director()->scheduler().unschedule({this, &VLNode::doCleanupIfNotBeAdded});
}

void VLNode::doCleanupIfNotBeAdded() {
    undoCleanupIfNotBeAdded();
    if (!getParent()) cleanup();
}

void VLNode::registerWithTouchDispatcher() {
    engine::director()->touches().addStandard(this, kTouchPriority);
}

void VLNode::visit() {
    // The latest registration is served first: so the widget on top gets a touch before those below.
    if (isRunning() && getIsTouchEnabled() && getIsVisible()) registerWithTouchDispatcher();
    engine::Layer::visit();
    if (std::exchange(touchClipChanged_, false))
        forEachChild([this](VLNode& child) { child.setTouchClip(touchClip_); });
}

void VLNode::visitClipped(engine::Size drawnArea) {
    engine::Rect shown = nodeToWorld().apply(engine::Rect{{}, storedContentSize()});
    const auto* parent = dynamic_cast<VLNode*>(getParent());
    if (parent && parent->touchClip()) shown = shown.intersection(*parent->touchClip());
    setTouchClip(shown);
    pushScissor(drawnArea);
    VLNode::visit();
    VLDraw::popScissor();
}

void VLNode::showOnlyThoseIn(const engine::Rect& area, const engine::Array* widgets) {
    if (!widgets) return;
    for (const engine::Ref<engine::Object>& item : *widgets) {
        auto* widget = static_cast<VLNode*>(item.get());
        const engine::Rect place = widget->boundingBox();
        if (place.isEmpty()) continue;  // its children may be anywhere
        const bool isInside = place.intersects(area);
        if (widget->getIsVisible() != isInside) widget->setIsVisible(isInside);
    }
}

void VLNode::draw() {
    engine::Layer::draw();
    const engine::Size size = storedContentSize();
    if (backgroundColor_.a != 0) VLDraw::drawRecttangle({{}, size}, backgroundColor_);
    if (particleHolder_) {
        particleHolder_->setPosition(size.middle());
        particleHolder_->visit();
    }
}

engine::Size VLNode::sizeInPixels() const {
    return storedContentSize() * engine::director()->contentScaleFactor();
}

void VLNode::pushScissor(engine::Size size) const {
    const engine::Rect box =
        nodeToWorld().apply(engine::Rect({}, size)) * engine::director()->contentScaleFactor();
    VLDraw::pushScissor({box.left() - 1, box.bottom() - 1, box.size.width + 2, box.size.height + 2});
}

void VLNode::setTouchClip(const std::optional<engine::Rect>& worldRect) {
    if (worldRect == touchClip_) return;
    touchClip_ = worldRect;
    touchClipChanged_ = true;
}

template <class Function>
void VLNode::forEachChild(const Function& function) {
    if (!storedChildren()) return;
    for (const engine::Ref<engine::Object>& child : *storedChildren()) function(static_cast<VLNode&>(*child));
}

}  // namespace VLEngine
