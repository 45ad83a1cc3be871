/*
 * Runs a particle effect: texts from a property list become a description, and each new particle
 * draws its own random values from it. Entering the stage schedules update(), which moves the
 * living particles, removes the expired ones and then adds new ones while the effect is active.
 * draw() changes nothing; it works out size, angle and colour from a particle's age as a share of
 * its life. The description is read at initialisation and is shared by every particle, while
 * gravity and the source are looked up again at each move.
 */
#include "engine/ParticleSystem.h"

#include "engine/Dictionary.h"
#include "engine/Director.h"
#include "engine/FileUtility.h"
#include "engine/TextureCache.h"

#include <cmath>
#include <filesystem>
#include <numbers>
#include <random>
#include <sstream>

namespace engine {

namespace {

constexpr float kMaxParticles = 2000;
// A missing life reads as 0, and draw() divides by life, so born() never goes below this.
constexpr float kShortestLife = 0.01F;
constexpr float kRadians = std::numbers::pi_v<float> / 180;

// Its own generator: the game's draws from the C library's must come in their stated order.
float vary(float value, float variance) {
    // Shared by all effects and never seeded here, so the values one effect gets depend on the
    // draws made before.
    static std::minstd_rand generator;
    return value + variance * std::uniform_real_distribution<float>(-1, 1)(generator);
}

float pick(const ParticleSystem::Spread& spread) {
    return vary(spread.value, spread.variance);
}

ParticleSystem::Channels pick(const ParticleSystem::Channels& values,
                              const ParticleSystem::Channels& variances) {
    // Clamped because a variance may overshoot: 0.9 with 0.3 can reach 1.2, and draw() needs 0 to
    // 1 to fit a channel into a byte.
    ParticleSystem::Channels picked;
    for (std::size_t i = 0; i < picked.size(); ++i)
        picked[i] = std::clamp(vary(values[i], variances[i]), 0.0F, 1.0F);
    return picked;
}

// Takes the numbers of a text one by one; those that are missing stay as they are.
class Numbers {
public:
    Numbers(const Dictionary& list, std::string_view name) {
        if (const std::string* text = list.text(name)) text_.str(*text);
    }
    void operator>>(float& number) {
        // Reads into a local first, since a failed extraction writes 0 to its target and would
        // wipe out the default. After one failure the stream stays failed, so the later numbers of
        // that text keep their values too.
        float read = 0;
        if (text_ >> read && std::isfinite(read)) number = read;
    }
    void operator>>(Point& point) { *this >> point.x, *this >> point.y; }
    void operator>>(Size& size) { *this >> size.width, *this >> size.height; }
    void operator>>(ParticleSystem::Spread& spread) { *this >> spread.value, *this >> spread.variance; }
    void operator>>(ParticleSystem::Channels& channels) {
        for (float& channel : channels) *this >> channel;
    }

private:
    std::istringstream text_;
};

ParticleSystem::Description readDescription(const Dictionary& list) {
    ParticleSystem::Description read;
    Numbers(list, "duration") >> read.duration;
    Numbers(list, "maximum") >> read.maximum;
    Numbers(list, "perSecond") >> read.perSecond;
    Numbers(list, "source") >> read.source;
    Numbers(list, "spread") >> read.spread;
    Numbers(list, "life") >> read.life;
    Numbers(list, "angle") >> read.angle;
    Numbers(list, "speed") >> read.speed;
    Numbers(list, "gravity") >> read.gravity;
    Numbers(list, "radial") >> read.radial;
    Numbers(list, "tangential") >> read.tangential;
    Numbers(list, "startSize") >> read.startSize;
    Numbers(list, "endSize") >> read.endSize;
    Numbers(list, "startRotation") >> read.startRotation;
    Numbers(list, "endRotation") >> read.endRotation;
    Numbers(list, "startColor") >> read.startColor;
    Numbers(list, "startColorVariance") >> read.startColorVariance;
    Numbers(list, "endColor") >> read.endColor;
    Numbers(list, "endColorVariance") >> read.endColorVariance;
    // Bounds both the living particles and the births a single frame can owe, whatever the file
    // asks for.
    read.maximum = std::min(read.maximum, kMaxParticles);
    const std::string* blend = list.text("blend");
    if (blend && *blend == "add") read.blend = BlendMode::Add;
    return read;
}

}  // namespace

ParticleSystem* ParticleSystem::particleWithFile(const char* fullPath) {
    return make<ParticleSystem>(&ParticleSystem::initWithFile, fullPath);
}

bool ParticleSystem::initWithFile(const char* fullPath) {
    const Dictionary* list = readPropertyList(fullPath);
    if (!list) return false;
    description_ = readDescription(*list);
    Size size;
    Numbers(*list, "size") >> size;
    setContentSize(size);
    // A texture set beforehand wins over the file's picture. Without either the result is false,
    // though the description and content size have been replaced by then.
    if (const std::string* picture = list->text("texture"); picture && !texture_) {
        const auto path = pathInside(std::filesystem::path(fullPath).parent_path().native(), *picture);
        if (path) texture_ = director()->textures().addImage(path->c_str());
    }
    return texture_;
}

// Leaves the living particles alone, so a restart mixes them with the new ones.
void ParticleSystem::start() {
    active_ = true;
    elapsed_ = 0;
    owed_ = 0;
}

void ParticleSystem::onEnter() {
    Node::onEnter();
    scheduleUpdate();
    start();
}

ParticleSystem::Particle ParticleSystem::born() const {
    const Description& d = description_;
    const float angle = pick(d.angle) * kRadians;
    const float speed = pick(d.speed);
    Particle particle;
    particle.position = {vary(d.source.x, d.spread.x), vary(d.source.y, d.spread.y)};
    particle.velocity = {speed * std::cos(angle), speed * std::sin(angle)};
    particle.radial = pick(d.radial);
    particle.tangential = pick(d.tangential);
    particle.life = std::max(pick(d.life), kShortestLife);
    particle.startSize = pick(d.startSize);
    particle.endSize = pick(d.endSize);
    particle.startRotation = pick(d.startRotation);
    particle.endRotation = pick(d.endRotation);
    particle.startColor = pick(d.startColor, d.startColorVariance);
    particle.endColor = pick(d.endColor, d.endColorVariance);
    return particle;
}

void ParticleSystem::move(Particle& particle, float seconds) const {
    const float away = distance(particle.position, description_.source);
    // A particle exactly on the source has no outward direction; zero avoids dividing by 0 and
    // leaves only gravity to act.
    const Point outward = away > 0 ? (particle.position - description_.source) * (1 / away) : Point{};
    // Outward turned a quarter counterclockwise: (1, 0) becomes (0, 1).
    const Point around{-outward.y, outward.x};
    const Point pull = description_.gravity + outward * particle.radial + around * particle.tangential;
    // Velocity changes before position, so this frame's pull already counts in this frame's step.
    particle.velocity += pull * seconds;
    particle.position += particle.velocity * seconds;
    particle.age += seconds;
}

void ParticleSystem::update(float seconds) {
    for (Particle& particle : particles_) move(particle, seconds);
    // Comes before the active check so that a stopped effect still empties, and keeps age below
    // life for draw().
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
    if (!active_) return;

    elapsed_ += seconds;
    // Stopping here does not skip the births below. With a duration of 0 the first update is also
    // the last to add any: 1000 per second over 0.016 seconds gives a burst of about 16.
    if (description_.duration >= 0 && elapsed_ >= description_.duration) stop();
    // Fractions carry over: 50 per second over 0.03 seconds owes 1.5, so one is born and 0.5 waits
    // for the next frame.
    owed_ = std::min(owed_ + description_.perSecond * seconds, description_.maximum);
    // When the effect is full the debt still goes down, so births that find no room are dropped,
    // not made up later.
    for (; owed_ >= 1; --owed_)
        if (static_cast<float>(particles_.size()) < description_.maximum) particles_.push_back(born());
}

void ParticleSystem::draw() {
    Renderer& renderer = director()->renderer();
    for (const Particle& particle : particles_) {
        const float progress = particle.age / particle.life;
        const auto between = [&](float start, float end) { return start + (end - start) * progress; };
        const auto channel = [&](int i) {
            // Truncates: halfway from 1 to 0 gives 127.
            return static_cast<std::uint8_t>(255 * between(particle.startColor[i], particle.endColor[i]));
        };
        // A variance larger than its size can go below 0; such a particle has no extent.
        const float size = std::max(0.0F, between(particle.startSize, particle.endSize));
        const float angle = between(particle.startRotation, particle.endRotation) * kRadians;
        const TransformScope place(renderer, {std::cos(angle), -std::sin(angle), std::sin(angle),
                                              std::cos(angle), particle.position.x, particle.position.y});
        // The quad is centred on the origin of the particle's transform, so it turns about its own
        // middle.
        renderer.drawQuad(texture_, {-size / 2, -size / 2, size, size}, {0, 0, 1, 1},
                          {channel(0), channel(1), channel(2), channel(3)}, description_.blend);
    }
}

}  // namespace engine
