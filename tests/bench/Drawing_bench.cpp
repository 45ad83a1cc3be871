/*
 * Times two kinds of drawing, each time through bench::compare with a limit for the pair. The
 * first sets a scene tree of 5000 sprites, drawn by director()->step, against BareQuads, which
 * sends equal quads to SDL in a single call. The second sets text lines drawn from 3000 characters
 * against lines drawn from 100. Both need a Stage first, since it opens the view that the
 * textures, scenes and texts rely on; being declared first, it is also destroyed last.
 */
#include "Compare.h"

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/View.h"

#include <SDL.h>

#include <string>
#include <vector>

namespace {

using namespace engine;

constexpr int kWidth = 960;
constexpr int kHeight = 640;

// OpenGL without a display.
class Stage {
public:
    Stage() {
        // SDL reads this variable when its video part starts, so it has to be set before
        // View::open.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        director()->setView(View::open(ViewKind::Window, kWidth, kHeight));
    }
    ~Stage() { purgeDirector(); }
    bool isOpen() const { return director()->view(); }
};

Ref<Texture> dot() {
    Image image = Image::blank(8, 8);
    // Alpha is filled as well, so the sprites are translucent and must be blended, like the pixels
    // in BareQuads.
    std::ranges::fill(image.rgba, 200);
    return make<Texture>(&Texture::initWithImage, std::move(image));
}

// Spreads the sprites over the view without random numbers, so both sides get the same places.
// Sprite 30 lands at 1110 % 960 = 150 and 2730 % 640 = 170.
Point placeOf(int sprite) {
    return {static_cast<float>(sprite * 37 % kWidth), static_cast<float>(sprite * 91 % kHeight)};
}

// The same quads, given to the library in one piece.
class BareQuads {
public:
    explicit BareQuads(int count) {
        window_ = SDL_CreateWindow("", 0, 0, kWidth, kHeight, 0);
        renderer_ = SDL_CreateRenderer(window_, -1, 0);
        texture_ = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 8, 8);
        const std::vector<Uint8> pixels(8 * 8 * 4, 200);
        SDL_UpdateTexture(texture_, nullptr, pixels.data(), 8 * 4);
        SDL_SetTextureBlendMode(texture_, SDL_BLENDMODE_BLEND);
        for (int i = 0; i < count; ++i) {
            const Point place = placeOf(i);
            const float left = place.x - 4;
            // SDL counts y downwards from the top edge, so the height is turned over; the 4 is
            // half a quad. The place (150, 170) gives left 146 and top 466.
            const float top = kHeight - place.y - 4;
            const int first = 4 * i;
            vertices_.insert(vertices_.end(), {{{left, top}, {255, 255, 255, 255}, {0, 0}},
                                               {{left + 8, top}, {255, 255, 255, 255}, {1, 0}},
                                               {{left + 8, top + 8}, {255, 255, 255, 255}, {1, 1}},
                                               {{left, top + 8}, {255, 255, 255, 255}, {0, 1}}});
            // Two triangles share the corners first and first + 2. Quad 2 starts at vertex 8 and
            // adds 8, 9, 10 and 8, 10, 11.
            indices_.insert(indices_.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
    }
    ~BareQuads() {
        // This also frees texture_, which belongs to the renderer.
        SDL_DestroyRenderer(renderer_);
        SDL_DestroyWindow(window_);
    }
    void draw() {
        SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
        SDL_RenderClear(renderer_);
        SDL_RenderGeometry(renderer_, texture_, vertices_.data(), static_cast<int>(vertices_.size()),
                           indices_.data(), static_cast<int>(indices_.size()));
        SDL_RenderPresent(renderer_);
    }

private:
    SDL_Window* window_;
    SDL_Renderer* renderer_;
    SDL_Texture* texture_;
    std::vector<SDL_Vertex> vertices_;
    std::vector<int> indices_;
};

void spritesInATree(benchmark::State& state) {
    const Stage stage;
    if (!stage.isOpen()) return state.SkipWithError("no OpenGL");
    constexpr int kGroups = 50;
    constexpr int kSpritesEach = 100;
    const Ref<Texture> texture = dot();
    const Ref<Scene> scene = make<Scene>();
    for (int i = 0; i < kGroups * kSpritesEach; ++i) {
        // Every hundredth sprite opens a new group, so the group exists before its first sprite
        // asks for it: sprite 250 goes into child 2, which was added at sprite 200.
        if (i % kSpritesEach == 0) scene->addChild(Node::node());
        Sprite* sprite = Sprite::spriteWithTexture(texture);
        sprite->setPosition(placeOf(i));
        static_cast<Node*>(scene->getChildren()->at<Node>(i / kSpritesEach))->addChild(sprite);
    }
    director()->startScene(scene);
    drainAutoreleasePool();
    // With this variable the driver fills no pixels, and only our own share and the library's are left.
    const double limit = getenv("GALLIUM_NOOP") ? 1.5 : 1.3;
    BareQuads bare(kGroups * kSpritesEach);
    bench::compare(
        state, [] { director()->step(1.0F / 60); }, [&] { bare.draw(); }, limit);
}
BENCHMARK(spritesInATree)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Holds only for characters from 0x800 to 0xFFFF, which take three bytes in UTF-8. 0x4E00 becomes
// E4 B8 80.
std::string utf8(int character) {
    return {static_cast<char>(0xE0 | character >> 12), static_cast<char>(0x80 | (character >> 6 & 0x3F)),
            static_cast<char>(0x80 | (character & 0x3F))};
}

// Lines of ten characters that take turns through all that are in use.
class Lines {
public:
    explicit Lines(int charactersInUse) {
        constexpr int kFirstCharacter = 0x4E00;
        for (int i = 0; i < charactersInUse; i += 10) {
            std::string line;
            for (int j = 0; j < 10; ++j) line += utf8(kFirstCharacter + i + j);
            lines_.push_back(line);
            // The reference keeps each text alive when drawNext drains the pool.
            kept_.emplace_back(Text::text(line, "", 20));
        }
    }
    void drawNext() {
        // Seven shares no factor with 300 or 10, the two line counts in use, so every line has its
        // turn before one comes again. With ten lines the order is 7, 4, 1, 8 and so on. There
        // must be at least one line, or the remainder divides by zero.
        const Text* text = Text::text(lines_[next_ = (next_ + 7) % lines_.size()], "", 20);
        text->draw(director()->renderer(), {100, 300}, kWhite);
        drainAutoreleasePool();
    }

private:
    std::vector<std::string> lines_;
    std::vector<Ref<Text>> kept_;
    std::size_t next_ = 0;
};

void lineOfChineseText(benchmark::State& state) {
    const Stage stage;
    if (!stage.isOpen()) return state.SkipWithError("no OpenGL");
    Lines many(3000);
    Lines few(100);
    const auto frame = [](Lines& lines) {
        // The ten lines of the small set come three times in each frame, while the 300 of the
        // large set need ten frames for one round.
        constexpr int kLinesInAFrame = 30;
        Renderer& renderer = director()->renderer();
        renderer.beginFrame({});
        for (int i = 0; i < kLinesInAFrame; ++i) lines.drawNext();
        renderer.endFrame();
    };
    bench::compare(
        state, [&] { frame(many); }, [&] { frame(few); }, 2);
}
BENCHMARK(lineOfChineseText)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
