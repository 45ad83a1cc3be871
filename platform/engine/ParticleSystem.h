#pragma once

#include "engine/Node.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

#include <vector>

namespace engine {

// Many small quads that are born, fly and fade as a description file says: a property list of texts. A
// texture that is already set is kept when a file is read.
class ParticleSystem : public Node {
public:
    static ParticleSystem* particleWithFile(const char* fullPath);

    bool initWithFile(const char* fullPath);

    void setTexture(Texture* texture) { texture_ = texture; }
    Texture* getTexture() const { return texture_; }

    enum class PositionType {
        Free,    // born particles stay where they are in the world when the node moves
        Grouped  // particles move with the node
    };
    void setPositionType(PositionType type) { positionType_ = type; }

    void start();
    void stop();
    bool isActive() const { return active_; }
    int particleCount() const { return static_cast<int>(particles_.size()); }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    void draw() override;

private:
    struct Particle {
        Point position;
        Point start;
        Point velocity;
        float radialAcceleration = 0;
        float tangentialAcceleration = 0;
        float color[4] = {};
        float colorChange[4] = {};
        float size = 0;
        float sizeChange = 0;
        float rotation = 0;
        float rotationChange = 0;
        float secondsLeft = 0;
    };
    // A value and how far it may vary either way.
    struct Spread {
        float value = 0;
        float variance = 0;
        float pick() const;
    };
    struct Description {
        float duration = -1;  // seconds; -1 for ever
        int maximum = 0;
        float emissionPerSecond = 0;
        Spread life;
        Spread startSize;
        Spread endSize;  // -1 keeps the start size
        Spread angle;
        Spread speed;
        Spread radialAcceleration;
        Spread tangentialAcceleration;
        Spread startRotation;
        Spread endRotation;
        Spread startColor[4];
        Spread endColor[4];
        Point source;
        Point sourceVariance;
        Point gravity;
        BlendMode blend = BlendMode::Alpha;
    };

    Particle born() const;

    Ref<Texture> texture_;
    Description description_;
    PositionType positionType_ = PositionType::Grouped;
    std::vector<Particle> particles_;
    float elapsed_ = 0;
    float owedParticles_ = 0;
    bool active_ = false;
};

}  // namespace engine
