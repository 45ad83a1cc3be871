#pragma once

#include "engine/Node.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

#include <array>
#include <vector>

namespace engine {

// Many small quads that are born, fly and fade as a description file says. They move with the node.
//
// The file is a property list of texts, each with one or more numbers; what is absent is 0. A number that may
// vary is followed by how far it does, either way: life = "1.5 0.2".
//   size "width height"           what the effect covers, in points; the node's content size
//   texture                       a picture beside the file, when none is set already
//   blend                         "add" for light; else pictures cover what is behind them
//   duration                      seconds; below 0 for ever
//   maximum, perSecond            how many at once, and how many are born
//   source "x y", spread "x y"    where they are born, and how far around it
//   life, angle, speed            seconds; degrees, 0 to the right and 90 up; points a second
//   gravity "x y"                 points a second, each second
//   radial, tangential            the same, away from the source and around it
//   startSize, endSize            points
//   startRotation, endRotation    degrees, clockwise
//   startColor, endColor          "r g b a", 0 to 1; startColorVariance, endColorVariance
class ParticleSystem : public Node {
public:
    // Null when there is no such file or no texture.
    static ParticleSystem* particleWithFile(const char* fullPath);

    bool initWithFile(const char* fullPath);

    void setTexture(Texture* texture) { texture_ = texture; }
    Texture* getTexture() const { return texture_; }

    // Starts the effect anew; entering the stage does that too.
    void start();
    // No more are born; the living ones end as they should.
    void stop() { active_ = false; }
    bool isActive() const { return active_; }
    int particleCount() const { return static_cast<int>(particles_.size()); }

    void onEnter() override;
    void update(float seconds) override;
    void draw() override;

    // A value and how far it may vary either way.
    struct Spread {
        float value = 0;
        float variance = 0;
    };
    using Channels = std::array<float, 4>;
    struct Description {
        float duration = 0;
        float maximum = 0;
        float perSecond = 0;
        Point source;
        Point spread;
        Spread life;
        Spread angle;
        Spread speed;
        Point gravity;
        Spread radial;
        Spread tangential;
        Spread startSize;
        Spread endSize;
        Spread startRotation;
        Spread endRotation;
        Channels startColor{};
        Channels startColorVariance{};
        Channels endColor{};
        Channels endColorVariance{};
        BlendMode blend = BlendMode::Alpha;
    };

private:
    struct Particle {
        Point position;
        Point velocity;
        float radial = 0;
        float tangential = 0;
        float life = 0;
        float age = 0;
        float startSize = 0;
        float endSize = 0;
        float startRotation = 0;
        float endRotation = 0;
        Channels startColor{};
        Channels endColor{};
    };

    Particle born() const;
    void move(Particle& particle, float seconds) const;

    Ref<Texture> texture_;
    Description description_;
    std::vector<Particle> particles_;
    float elapsed_ = 0;
    float owed_ = 0;  // the part of a particle that the last frame was too short for
    bool active_ = false;
};

}  // namespace engine
