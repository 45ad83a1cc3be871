#include "Compare.h"

#include "engine/Director.h"
#include "engine/Image.h"
#include "support/Files.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

namespace {

using VLEngine::VLAnimationFactory;

// A world of figures, each with a frame file for a dozen actions. The first ones also have a picture each,
// and all others look like the very first.
class Figures {
public:
    Figures(int count, int pictures) {
        const std::string file = packedPicture();
        for (int i = 0; i < pictures; ++i) folder_.write(fmt::format("ani/img/{}.png", i), file);
        for (int i = 0; i < count; ++i) writeFrames(i, i < pictures ? i : 0);
        VLEngine::VLPath::setFolders(folder_.path().string(), folder_.path().string(), "");
        factory().setConfigFile(folder_.write("config.ini", "ani\n").c_str());
    }
    ~Figures() { engine::purgeDirector(); }

    static VLAnimationFactory& factory() { return *VLAnimationFactory::getSingleton(); }
    static constexpr int kActions = 12;
    // Makes the first animations of some figures, and keeps them as long as the result.
    static std::vector<engine::Ref<VLEngine::VLAnimation>> make(int first, int count, int actions) {
        std::vector<engine::Ref<VLEngine::VLAnimation>> animations;
        for (int figure = first; figure < first + count; ++figure)
            for (int action = 0; action < actions; ++action)
                animations.emplace_back(
                    factory().generateAnimationById(figure, static_cast<unsigned>(action)));
        engine::drainAutoreleasePool();
        return animations;
    }

private:
    std::string packedPicture() const {
        constexpr int kSide = 640;
        engine::Image image = engine::Image::blank(kSide, kSide);
        // Soft shades with a little noise, since plain colours are decoded much quicker than real figures.
        for (std::size_t i = 0; i < image.rgba.size(); ++i)
            image.rgba[i] = static_cast<std::uint8_t>(i / 10'000 + i * i % 7);
        const std::string path = folder_ / "picture.png";
        image.savePng(path.c_str());
        return test::contentOf(path);
    }

    void writeFrames(int figure, int picture) {
        constexpr int kFramesEach = 10;
        std::string list = "<plist><dict>";
        for (int action = 0; action < kActions; ++action) {
            list += fmt::format("<key>{}</key><dict><key>frames</key><dict>", action);
            for (int frame = 0; frame < kFramesEach; ++frame)
                list += fmt::format("<key>{}</key><string>{}.png {} 0 40 80 0 0</string>", frame, picture,
                                    40 * frame);
            list += "</dict></dict>";
        }
        folder_.write(fmt::format("ani/plist/{}.plist", figure), list + "</dict></plist>");
    }

    test::TemporaryFolder folder_;
};

// A player's picture isn't decoded before it is drawn, so a crowd in many outfits comes nearly as quickly as
// one in the same.
void townOpensWithManyPlayers(benchmark::State& state) {
    constexpr int kPlayers = 150;
    const Figures figures(2 * kPlayers, kPlayers);
    const auto open = [&](int firstPlayer) {
        figures.factory().reloadConfig();
        figures.make(firstPlayer, kPlayers, 1);
    };
    bench::compare(
        state, [&] { open(0); }, [&] { open(kPlayers); }, 4);
}
BENCHMARK(townOpensWithManyPlayers)->UseManualTime()->Unit(benchmark::kMillisecond);

// Each battle has other fighters, but twelve may leave no more in memory than two do.
void memoryAfterManyBattles(benchmark::State& state) {
    constexpr int kBattles = 12;
    constexpr int kFighters = 100;
    const Figures figures(kBattles * kFighters, 1);
    const auto megabytesAfterBattle = [&, before = bench::megabytesInUse()](int battle) {
        figures.make(battle * kFighters, kFighters, Figures::kActions);
        figures.factory().updateToClearMemory(VLAnimationFactory::kAllUnused);
        return bench::megabytesInUse() - before;
    };
    for ([[maybe_unused]] auto _ : state) {
        const double first = megabytesAfterBattle(0);
        for (int battle = 1; battle < kBattles - 1; ++battle) megabytesAfterBattle(battle);
        bench::judgeMegabytes(state, megabytesAfterBattle(kBattles - 1), 2 * first);
    }
}
BENCHMARK(memoryAfterManyBattles)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
