#pragma once

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"
#include "engine/View.h"

#include <gtest/gtest.h>

#include <string>

// Small pictures are written as letters, a line for each row: R, G, B, K (black) and '.' (white, also the
// background).
namespace test {

using Drawing = std::string;

engine::Image image(const Drawing& rows);
engine::Ref<engine::Texture> texture(const Drawing& rows);
// Other colours read '?'.
Drawing read(const engine::Image& image);

// Draws on a small surface, a point for each pixel.
class Canvas : public testing::Test {
protected:
    Canvas() { setSize(8, 6); }
    ~Canvas() override { engine::purgeDirector(); }

    void setSize(int width, int height) {
        engine::director()->setView(engine::View::open(engine::ViewKind::Offscreen, width, height));
    }
    engine::Renderer& renderer() { return engine::director()->renderer(); }

    engine::Image paint(auto draw) {
        renderer().beginFrame(engine::kWhite);
        draw();
        renderer().endFrame();
        return engine::director()->view()->readPixels();
    }
};

}  // namespace test
