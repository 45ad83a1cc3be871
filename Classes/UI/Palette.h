#pragma once

#include "engine/Geometry.h"

// The colours of windows and what stands in them. Marked-up texts have a table of their own (UI/RichText.h).
struct Palette {
    static constexpr engine::Color white() { return {255, 255, 255, 255}; }
    static constexpr engine::Color black() { return {0, 0, 0, 255}; }
    static constexpr engine::Color red() { return {255, 0, 0, 255}; }
    static constexpr engine::Color green() { return {60, 255, 0, 255}; }
    static constexpr engine::Color skyBlue() { return {0, 252, 255, 255}; }
    static constexpr engine::Color orange() { return {255, 132, 0, 255}; }
    // The orange that scripts get. They count on its alpha, which makes texts hard to read on dark panels.
    static constexpr engine::Color scriptOrange() { return {255, 132, 0, 123}; }
    static constexpr engine::Color yellow() { return {255, 252, 0, 255}; }
    static constexpr engine::Color purple() { return {228, 0, 255, 255}; }
    static constexpr engine::Color blue() { return {165, 177, 191, 255}; }
    static constexpr engine::Color deepBlue() { return {0, 132, 255, 255}; }
    static constexpr engine::Color lightYellow() { return {186, 155, 96, 255}; }
    static constexpr engine::Color gray() { return {134, 134, 134, 255}; }
    static constexpr engine::Color transparent() { return {255, 255, 255, 0}; }
    static constexpr engine::Color windowBlack() { return {0, 0, 0, 160}; }
    static constexpr engine::Color windowRed() { return {58, 3, 21, 0}; }
    static constexpr engine::Color windowRedTransparent() { return {58, 3, 21, 123}; }
    static constexpr engine::Color mainInterfaceText() { return {171, 69, 186, 255}; }
};
