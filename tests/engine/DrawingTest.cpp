/*
 * Draws small scenes in a hidden window and compares the pixels with what was expected. The
 * fixture opens the window and makes its temporary folder a search path; tests then put coloured
 * layers or picture files of their own into the scene. For most of them a frame is saved, read
 * back and turned into a string of letters, one for each square of 8 points. Where a mixture of
 * colours or a single spot matters, they look at the middle pixel of a photo instead.
 */
#include "StageTest.h"

#include "../TestFolder.h"

#include "engine/Window.h"
#include "engine/drawing/Painter.h"
#include "engine/layout/Layout.h"
#include "engine/nodes/ScrollView.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/View.h"

#include <SDL_image.h>

#include <malloc.h>

// A stage of 32 × 32 points in a window of 64 × 64 pixels that nobody sees.
struct DrawingTest : StageTest {
    // Members go after the destructor's body has run, so the folder is still there while the
    // window closes.
    TestFolder folder;
    DrawingTest()
    {
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        director::setDesignSize({32, 32});
        director::open("test", 64, 64, true);
        files::addSearchPath(folder.path(""));
    }
    ~DrawingTest() override
    {
        // The order matters: the nodes let go of their pictures first, so that these count as
        // unused at the end. Names such as banner.png come up in several tests, and a kept picture
        // could stand in for the new file.
        scene->removeAllChildren();
        director::close();
        Picture::dropUnused();
    }

    // Heights count from the lower edge here, while picture() reads from the top: a layer at {0,
    // 24, 8, 8} is the first letter of the first row.
    Ref<Node> add(Node& parent, Rect where, Color color)
    {
        auto layer = make<ColorLayer>(color);
        layer->setSize({where.width, where.height});
        layer->setPosition(where.x, where.y);
        parent.add(layer);
        return layer;
    }
    // A letter a colour, from the upper left corner, one for every 8 points.
    std::string picture()
    {
        pass(0.1f);
        const std::string file = folder.path("picture.png");
        EXPECT_TRUE(director::savePicture(file));
        const Pixels pixels = prepared(IMG_Load(file.c_str()));
        std::string letters;
        // 8 points are 16 pixels. Starting at pixel 8 puts each sample in the middle of its
        // square, away from edges. Every row ends with a space.
        for (int y = 8; y < 64; y += 16, letters += ' ')
            for (int x = 8; x < 64; x += 16) {
                const auto* at = static_cast<uint8_t*>(pixels->pixels) + y * pixels->pitch + x * 4;
                // The first channel above 200 names the letter, so a colour that is half faded
                // counts as dark.
                letters += at[0] > 200 ? 'r' : at[1] > 200 ? 'g' : at[2] > 200 ? 'b' : '.';
            }
        return letters;
    }
    void makePicture(std::string_view name, int width, int height, Color color)
    {
        std::filesystem::create_directory(folder.path("pictures"));
        const Pixels pixels(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
        SDL_FillRect(pixels.get(), nullptr, SDL_MapRGBA(pixels->format, color.r, color.g, color.b, 255));
        // Writes PNG data whatever the name ends in, which lets a test give a file a misleading
        // ending.
        IMG_SavePNG(pixels.get(), folder.path("pictures/" + std::string(name)).c_str());
    }
    static constexpr Color red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};
};

TEST_F(DrawingTest, ClipsNestAndEnd)
{
    auto outer = make<Node>(), inner = make<Node>();
    outer->setSize({24, 24});
    outer->setClips(true);
    inner->setSize({16, 32});
    inner->setPosition(16, 8);
    inner->setClips(true);
    scene->add(outer);
    outer->add(inner);
    add(*inner, {-32, -32, 64, 64}, red);
    add(*outer, {0, 0, 32, 8}, green);
    add(*scene, {0, 24, 8, 8}, blue);
    // The inner clip reaches from 16 to 32 across and from 8 to 40 up, the outer one to 24 both
    // ways. Together they leave one column of red, two rows high. Green is cut to 24 points, and
    // blue, drawn after both, isn't cut at all.
    EXPECT_EQ(picture(), "b... ..r. ..r. ggg. ");
    // A hidden node mustn't leave its clip behind for the siblings drawn after it.
    inner->setVisible(false);
    EXPECT_EQ(picture(), "b... .... .... ggg. ");
}

// Which the two rows next to an edge show.
TEST_F(DrawingTest, AColumnEndsSoftlyWhereThereIsMore)
{
    const auto view = make<ScrollView>();
    view->setSize({32, 28});
    view->setPosition(0, 2);
    add(*view->container(), {0, 0, 32, 84}, red);
    view->setContentSize({32, 84});
    scene->add(view);
    view->scrollToStart();
    // The view covers heights 2 to 30, so the samples lie 2 and 10 points inside its upper and
    // lower edges. At the start only the lower edge has more behind it, and both samples there
    // fall below 200.
    EXPECT_EQ(picture(), "rrrr rrrr .... .... ");
    // Offset 0 shows the lower end of the content, so now the upper edge is the soft one.
    view->setOffset({0, 0});
    EXPECT_EQ(picture(), ".... .... rrrr rrrr ");
}

// Pictures are found by their names alone and read whatever kind their names promise.
TEST_F(DrawingTest, PicturesAreKnownAtOnceAndSurviveALostContext)
{
    makePicture("sheet.pvr.ccz", 32, 16, blue);
    auto sprite = make<Sprite>("sheet.pvr.ccz");
    EXPECT_EQ(sprite->size(), (Size{16, 8}));
    sprite->setAnchor({0, 0});
    scene->add(sprite);
    EXPECT_EQ(picture(), ".... .... .... bb.. ");
    EXPECT_FALSE(sprite->setPicture("missing.png"));

    // The sprite keeps its picture but the texture is gone, so the next frame has to make another.
    director::painter()->forgetTextures();
    sprite->setPosition(8, 24);
    EXPECT_EQ(picture(), ".bb. .... .... .... ");

    Picture::store("mine", sprite->picture());
    const Weak<Picture> dropped(sprite->picture());
    sprite->removeFromParent();
    // The test's own reference has to go too, or the picture would still be in use.
    sprite = nullptr;
    EXPECT_EQ(picture(), ".... .... .... .... ");
    director::dropUnusedPictures();
    pass(0.1f);
    EXPECT_TRUE(dropped.expired());
    // The picture itself has expired, but the name it was stored under still has to lead to its
    // content.
    auto other = make<Sprite>("mine");
    other->setAnchor({0, 0});
    scene->add(other);
    EXPECT_EQ(picture(), ".... .... .... bb.. ");
}

TEST_F(DrawingTest, OneLengthOfAPictureGivesTheOther)
{
    makePicture("banner.png", 16, 8, red); // 8 × 4 points
    for (const std::string kind : {"Picture", "Button"}) {
        const auto column =
            layout::readText("<Column><" + kind + R"( picture="banner.png" width="32"/></Column>)");
        scene->add(column.root);
        // 8 points become 32, a factor of 4, so the height of 4 becomes 16: the two lower rows.
        EXPECT_EQ(column.root->size(), (Size{32, 16})) << kind;
        EXPECT_EQ(picture(), ".... .... rrrr rrrr ") << kind;
        column.root->removeFromParent();
    }
    const auto marked = layout::readText(R"(<Column><Picture picture="banner.png" width="32">
        <Color color="#0000ff" width="2" height="2" right="0" top="0"/></Picture></Column>)");
    scene->add(marked.root);
    // The mark of 2 × 2 points grows by the same factor to 8 × 8, exactly one letter.
    EXPECT_EQ(picture(), ".... .... rrrb rrrr ") << "what lies on it is scaled with it";
}

TEST_F(DrawingTest, APictureGrowsWhateverIsArrangedBesideIt)
{
    makePicture("banner.png", 16, 8, red); // 8 × 4 points
    makePicture("square.png", 32, 32, red);
    const auto column =
        layout::readText(R"(<Column><Picture picture="banner.png" width="32"/><Space height="4"/></Column>)");
    auto& grown = dynamic_cast<Sprite&>(*column.root->children()[0]);
    grown.setScale(7); // by a timeline
    // Hiding the space gives the column something to rearrange, while the picture stays the same.
    // Its scale of 7 must survive that.
    column.root->children()[1]->setVisible(false);
    column.arrange(0);
    EXPECT_EQ(grown.scale(), 7);
    grown.setPicture("square.png");
    column.arrange(0);
    // The new picture is 16 points wide, and 32 / 16 is 2. The scale set from outside ends with
    // the old picture.
    EXPECT_EQ(grown.scale(), 2) << "another one has a size of its own";
}

TEST_F(DrawingTest, ABarFillsFromTheLeft)
{
    makePicture("bar.png", 16, 16, green);
    auto bar = make<ProgressBar>("bar.png", Edges{2, 2, 2, 2});
    bar->setAnchor({0, 0});
    bar->setSize({32, 8});
    scene->add(bar);
    // A quarter of 32 points is one letter. Values outside 0 to 100 act like the nearer end.
    const std::pair<float, const char*> cases[] = {
        {0, ".... "}, {25, "g... "}, {75, "ggg. "}, {1000, "gggg "}, {-1, ".... "}};
    for (const auto& [percent, expected] : cases) {
        bar->setPercent(percent);
        EXPECT_EQ(picture(), std::string(".... .... .... ") + expected) << percent;
    }
}

TEST_F(DrawingTest, PicturesOfANewScreenAreAllInItsFirstFrame)
{
    const std::pair<const char*, Color> pictures[] = {
        {"one.png", red}, {"two.png", green}, {"three.png", blue}, {"four.png", red}};
    float x = 4;
    for (const auto& [name, color] : pictures) {
        makePicture(name, 16, 16, color);
        auto sprite = make<Sprite>(name);
        // Sprites are placed by their middle: 4, 12, 20 and 28 fill the four squares of the lowest
        // row.
        sprite->setPosition(std::exchange(x, x + 8), 4);
        scene->add(sprite);
    }
    EXPECT_EQ(picture(), ".... .... .... rgbr ");
}

TEST_F(DrawingTest, TheMemoryOfDroppedPicturesIsGivenBack)
{
    // Counts what malloc holds without using it, in megabytes: freed memory that hasn't gone back
    // to the system.
    const auto unusedMegabytes = [] { return mallinfo2().fordblks >> 20; };
    const auto before = unusedMegabytes();
    // Eight pictures with 5,200 rows of 1,000 pixels in all, about 20 MB at 4 bytes a pixel.
    // Keeping most of it would exceed the 8 MB allowed below.
    for (int height = 300; height <= 1000; height += 100) {
        const std::string name = std::to_string(height) + ".png";
        makePicture(name, 1000, height, red);
        scene->add(make<Sprite>(name));
    }
    pass(0.1f);
    // Still alive when the pictures go, it keeps the heap from simply shrinking at its upper end.
    // What lies before it has to be given back from the middle.
    const std::vector<int> somethingSmall(20000); // lies behind them
    scene->removeAllChildren();
    director::dropUnusedPictures();
    pass(0.1f);
    EXPECT_LE(unusedMegabytes(), before + 8);
}

// With a seam or a hole in the middle, a part would be missing.
TEST_F(DrawingTest, ALargePictureCanBeTurned)
{
    director::close();
    director::open("test", 640, 960, true);
    director::setDesignSize({320, 480});
    makePicture("large.png", 640, 640, red);
    const auto turned = make<Sprite>("large.png");
    scene->add(turned);
    // The window was opened anew, so the scene has to be set running again.
    director::runScene(scene);
    turned->setPosition(160, 240);
    for (int degrees = 1; degrees < 360; degrees += 13) {
        turned->setRotation(float(degrees));
        turned->setScale(0.8f + float(degrees) / 200);
        director::frame(0.1f);
        const auto photo = director::photo();
        // Row 480, column 320 of a photo 640 pixels wide, with 3 bytes a pixel: the middle, about
        // which the sprite turns.
        const auto* middle = &photo.pixels[(size_t(480) * 640 + 320) * 3];
        EXPECT_TRUE(middle[0] > 200 && middle[1] < 50) << degrees;
    }
}

TEST_F(DrawingTest, WhatIsAsLargeAsTheScreenComesAndGoesSoftly)
{
    struct Window : View {
        explicit Window(std::string_view file) { open(file); }
    };
    files::write("ccbfiles/window.ccbi", "<Screen><Color grow='1' color='#0000ff'/></Screen>");
    files::write("ccbfiles/banner.ccbi", "<Screen soft='no'><Color grow='1' color='#0000ff'/></Screen>");
    add(*scene, {0, 0, 32, 32}, red);
    pass(0.2f);
    // Lets time pass and returns the share of blue in the middle, from 0 for the red layer to 1
    // for the window. Red and blue must add up to full strength throughout; a sum below that would
    // mean that the dark background shows.
    const auto isBlue = [this](float after) {
        pass(after);
        const auto photo = director::photo();
        const auto* middle = &photo.pixels[(size_t(32) * 64 + 32) * 3];
        EXPECT_NEAR(middle[0] + middle[2], 255, 2) << "nothing shines through";
        return middle[2] / 255.f;
    };
    const auto window = make<Window>("ccbfiles/window.ccbi"), banner = make<Window>("ccbfiles/banner.ccbi");
    scene->add(window);
    EXPECT_NEAR(isBlue(0.05f), 0.56f, 0.05f);
    EXPECT_EQ(isBlue(0.2f), 1);
    window->removeFromParent();
    // Leaving follows the same curve as coming: 0.44 is what 0.56 leaves of 1.
    EXPECT_NEAR(isBlue(0.05f), 0.44f, 0.05f);
    EXPECT_EQ(isBlue(0.2f), 0);

    scene->add(banner);
    EXPECT_EQ(isBlue(0.05f), 1) << "what moves below it goes on";
    banner->removeFromParent();
    EXPECT_EQ(isBlue(0.05f), 0);

    SDL_Event lost{.type = SDL_RENDER_DEVICE_RESET};
    scene->add(window);
    // The event comes between the change and its first frame, when a dissolve would need the
    // picture of the screen before.
    SDL_PushEvent(&lost);
    window::hear();
    EXPECT_EQ(isBlue(0.05f), 1) << "what the card has lost isn't shown any more";
    SDL_PushEvent(&lost);
    window::hear();
    window->removeFromParent();
    EXPECT_EQ(isBlue(0.05f), 0) << "nor is it kept";
}
