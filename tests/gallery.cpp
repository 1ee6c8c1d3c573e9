// Opens the game's windows without a screen, looks them over, and leaves pictures of them in build/gallery.
//     gallery [long] [NAME [PLAYER [SECONDS]]]
//     gallery new CLASS LAYOUT
//     gallery readme

#include "gallery/Gallery.h"
#include "gallery/CodeGeneratorDebug.h"
#include "gallery/Inspector.h"
#include "gallery/Presses.h"
#include "gallery/Showing.h"
#include "gallery/Storm.h"
#include "gallery/Workers.h"

#include "engine/Log.h"
#include "engine/nodes/Sprite.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <mutex>
#include <set>
#include <span>
#include <zlib.h>

// Relative to where the program is started. show() deletes the whole folder before a run.
static const std::filesystem::path folder = "build/gallery";

namespace {

// How windows are shown: on which stage, and whether all names and sums are as long as they can be.
struct Look {
    Size stage;
    bool isLong = false;

    // Tells looks apart in file names and reports: the last look has the same stage as the first,
    // and without the suffix their pictures would overwrite each other.
    std::string name() const
    {
        return fmt::format("{}x{}{}", stage.width, stage.height, isLong ? " with long names" : "");
    }
};
// The order matters: only under the first are buttons pressed, and the second sets the size for
// film and poster.
constexpr Look looks[] = {{{320, 480}}, {{320, 568}}, {{384, 512}}, {{320, 480}, true}};
// Points into looks rather than copying it, since lookOver() knows the first look by its address.
std::span<const Look> shown = looks;

std::string pictureOf(const Exhibit& exhibit, const Look& look)
{
    // Both saving and finding a picture go through here. The window "battle melee" at 320x568
    // becomes battle_melee_320x568.png.
    std::string name = fmt::format("{}_{}.png", exhibit.name, look.name());
    std::ranges::replace_if(
        name, [](char letter) { return letter == ' ' || letter == '/'; }, '_');
    return folder / name;
}

// As quickly as it can be packed: there are hundreds of them.
void savePng(const director::Photo& photo, const std::string& file)
{
    const size_t width = size_t(photo.width) * 3;
    std::string rows;
    for (int y = 0; y < photo.height; ++y) {
        // PNG wants a filter type ahead of each row; 0 leaves the bytes as they are.
        rows += '\0';
        rows.append(reinterpret_cast<const char*>(&photo.pixels[size_t(y) * width]), width);
    }
    // Room for the worst case; compress2() then writes the real length into size, and the rest is
    // cut off.
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()),
              rows.size(), 1);
    packed.resize(size);

    // PNG stores numbers with the highest byte first: 320 becomes 0, 0, 1, 64.
    const auto number = [](uLong value) {
        return std::string{char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
    };
    std::ofstream out(file, std::ios::binary);
    out << "\x89PNG\r\n\x1a\n";
    // A chunk's length counts its content alone, while the checksum covers the kind as well.
    const auto write = [&](const std::string& kind, const std::string& content) {
        const std::string chunk = kind + content;
        out << number(content.size()) << chunk
            << number(crc32(0, reinterpret_cast<const Bytef*>(chunk.data()), uInt(chunk.size())));
    };
    // The length is given because the zeros would otherwise end the string early.
    const std::string eightBitsRgb("\x08\x02\0\0\0", 5);
    write("IHDR", number(photo.width) + number(photo.height) + eightBitsRgb);
    write("IDAT", packed);
    write("IEND", "");
}

// What the program logs while a window is open counts against it.
class Complaints
{
public:
    Complaints()
    {
        // The listener holds this object's address, so the destructor has to unhook it. The lock
        // is there for lines logged by other threads.
        listenToLog([this](LogLevel level, std::string_view line) {
            const std::lock_guard lock(m_mutex);
            if (level == LogLevel::Error) m_lines.emplace_back(line);
        });
    }
    ~Complaints() { listenToLog({}); }

    std::vector<std::string> lines()
    {
        const std::lock_guard lock(m_mutex);
        return m_lines;
    }

private:
    std::mutex m_mutex;
    std::vector<std::string> m_lines;
};

std::vector<std::string> lookOver(const Exhibit& exhibit, const Look& look)
{
    // Made before the window, so that errors from opening it are heard, too.
    Complaints complaints;
    Showing showing(exhibit, {}, look.isLong);
    // Faults and picture come first, because pressing and storming may change the window.
    auto faults = Inspector::faults();
    savePng(director::photo(), pictureOf(exhibit, look));
    for (const auto& line : complaints.lines()) faults.push_back("log: " + line);
    for (const auto& line : showing.complaints()) faults.push_back("server: " + line);
    if (&look == looks) { // once is enough
        for (const auto& fault : pressTwice(showing)) faults.push_back(fault);
        storm(showing);
    }
    return faults;
}

// Set before each window, so that a crash can be named. It points into the list of exhibits, which
// has to outlive it.
const char* onStage = "";

void tellOfCrash(int signal)
{
    dprintf(STDOUT_FILENO, "%s: crashed; the end of build/gallery/log.txt may say why\n", onStage);
    // With the default action restored, raising the signal again ends the process as a real crash
    // instead of returning to the failing code.
    std::signal(signal, SIG_DFL);
    raise(signal);
}

bool isSameClass(const Exhibit& one, const Exhibit& other)
{
    const auto first = [](const std::string& name) { return name.substr(0, name.find(' ')); };
    return first(one.name) == first(other.name);
}

// "window<tab>size<tab>fault", line by line. Whoever has time takes the `next` window, with all others of its class, so
// that the same one always is the first to have its buttons pressed.
void report(std::ostream& out, const std::vector<Exhibit>& exhibits, const Look& look,
            std::atomic<size_t>& next)
{
    const auto continues = [&](size_t i) {
        return i > 0 && i < exhibits.size() && isSameClass(exhibits[i - 1], exhibits[i]);
    };
    // An increment hands out an index once across processes. For windows "A x", "A y" and "B",
    // whoever draws 0 does the first two, whoever draws 1 skips it, and 2 starts B. Windows of one
    // class have to stand next to each other.
    for (size_t first; (first = next++) < exhibits.size();) {
        if (continues(first)) continue;
        size_t i = first;
        do {
            onStage = exhibits[i].name.c_str();
            for (auto& fault : lookOver(exhibits[i], look)) {
                std::ranges::replace(fault, '\n', ' ');
                out << fmt::format("{}\t{}\t{}\n", exhibits[i].name, look.name(), fault);
            }
            out.flush(); // the next one may crash
        } while (continues(++i));
    }
}

// A fault that shows at several sizes is told once.
size_t printFaults(const std::filesystem::path& reports)
{
    // Keyed by window and fault, so the same fault at three sizes is one entry and counts once.
    // Sizes are named only if it doesn't show at all of them.
    std::map<std::pair<std::string, std::string>, std::set<std::string>> sizes;
    for (const auto& report : std::filesystem::directory_iterator(reports)) {
        std::ifstream lines(report.path());
        const auto field = [&](std::string& text, char end) -> bool {
            return bool(std::getline(lines, text, end));
        };
        for (std::string window, size, fault; field(window, '\t') && field(size, '\t') && field(fault, '\n');)
            sizes[{window, fault}].insert(size);
    }
    for (const auto& [what, where] : sizes) {
        const std::string at =
            where.size() == shown.size() ? "" : fmt::format(" at {}", fmt::join(where, ", "));
        fmt::print("{}{}: {}\n", what.first, at, what.second);
    }
    return sizes.size();
}

// One picture of many parts.
void join(Size size, const std::vector<Ref<Node>>& parts, const std::string& file)
{
    // The stage of the last window makes way for one the size of the sheet, so whatever was shown
    // has to be gone by now.
    director::close();
    if (!director::open("sheet", int(size.width), int(size.height), true)) exit(1);
    director::setDesignSize(size);
    const auto scene = make<Scene>();
    for (const auto& part : parts) scene->add(part);
    director::runScene(scene);
    director::frame(0);
    director::savePicture(file);
}

Ref<Node> pictureAt(Point upperLeft, const std::string& file)
{
    const auto picture = make<Sprite>(std::filesystem::absolute(file).string());
    picture->setAnchor({0, 1});
    picture->setPosition(upperLeft);
    return picture;
}

// A sheet holds so many windows, each at all sizes and half its pixels, with its name below.
constexpr size_t columns = 2, rows = 2;
constexpr float gap = 12, nameHeight = 24;

void makeSheet(const std::vector<Exhibit>& exhibits, size_t first, const std::string& file)
{
    const size_t count = std::min(exhibits.size() - first, columns * rows);
    // With all four looks a window takes 24 + 1344 + 48 = 1416 across and 568 + 36 = 604 down, so
    // a full sheet is 2832 by 1220.
    float width = 2 * gap, height = 0;
    for (const auto& look : shown)
        width += look.stage.width + gap, height = std::max(height, look.stage.height);
    height += nameHeight + gap;
    // The last sheet may be partly filled: three windows still need two rows, a single one only
    // one column.
    const Size sheet{width * std::min(count, columns), gap + height * ((count + columns - 1) / columns)};

    std::vector<Ref<Node>> parts;
    for (size_t i = 0; i < count; ++i) {
        const Exhibit& exhibit = exhibits[first + i];
        float x = width * (i % columns) + gap;
        const float top = sheet.height - gap - height * (i / columns);
        const auto name = make<Label>(exhibit.name, 16);
        // x is still at the left edge here; the loop below moves it on from look to look.
        name->setPosition(x + width / 2 - gap, top - height + gap + nameHeight / 2 + 2);
        parts.push_back(name);
        for (const auto& look : shown) {
            parts.push_back(pictureAt({x, top}, pictureOf(exhibit, look)));
            x += look.stage.width + gap;
        }
    }
    join(sheet, parts, file);
}

// Pictures of one size, row by row.
void tile(const std::vector<std::string>& pictures, size_t columns, float scale, const std::string& file)
{
    // Takes each picture to be of the second look's size. For a film at 0.7 a cell is 236 by
    // 409.6, and eight of them make a sheet 1900 wide.
    const float width = looks[1].stage.width * scale + gap, height = looks[1].stage.height * scale + gap;
    const size_t rows = (pictures.size() + columns - 1) / columns;
    const Size sheet{gap + width * columns, gap + height * rows};
    std::vector<Ref<Node>> parts;
    for (size_t i = 0; i < pictures.size(); ++i) {
        parts.push_back(pictureAt({gap + width * (i % columns), sheet.height - gap - height * (i / columns)},
                                  pictures[i]));
        parts.back()->setScale(scale);
    }
    join(sheet, parts, file);
}

// A window in motion: a picture every tenth of a second, all on one sheet.
void makeFilm(const Exhibit& exhibit, float seconds)
{
    openStage(looks[1].stage);
    std::vector<std::string> pictures;
    const auto shoot = [&] {
        pictures.push_back(folder / fmt::format("film_{:03}.png", pictures.size()));
        savePng(director::photo(), pictures.back());
    };
    {
        // In a block of its own, because the window has to close before tile() replaces the stage.
        Showing showing(exhibit, shoot);
        showing.pass(seconds);
    }
    tile(pictures, 8, 0.7f, folder / "film.png");
}

// What README.md shows of the game.
void makePoster()
{
    constexpr const char* best[] = {"ZR_LayerMain lord60", "ZR_LayerBattleInfo", "battle melee",
                                    "ZR_LayerGerEquipment full", "ZR_LayerRewardTen rare"};
    std::filesystem::create_directories(folder);
    openStage(looks[1].stage);
    std::vector<std::string> pictures;
    // The outer loop runs over names, so the poster keeps their order rather than the exhibits'.
    for (const char* name : best) {
        for (const auto& exhibit : Exhibits::all()) {
            if (exhibit.name != name) continue;
            const Showing showing(exhibit);
            pictures.push_back(pictureOf(exhibit, looks[1]));
            savePng(director::photo(), pictures.back());
        }
    }
    tile(pictures, pictures.size(), 1, "tests/gallery/screens.jpg");
}

// Every window in every look: each has a few processes, which share its windows.
void lookOverAll(Workers& workers, const std::vector<Exhibit>& exhibits, const std::filesystem::path& reports)
{
    setenv("LP_NUM_THREADS", "0", true); // the software rasteriser's: the work is already shared out
    // One counter for each look, in memory that the processes share; a plain array would be
    // copied, and every process would do all windows.
    auto* next = shared<std::atomic<size_t>>(shown.size());
    for (const auto& look : shown) {
        const size_t most = &look == looks ? 6 : 2; // there the buttons are pressed, too
        // 20 windows give 3 processes for the first look and 2 for each other.
        const size_t crews = std::min<size_t>(exhibits.size() / 8 + 1, most);
        for (size_t crew = 0; crew < crews; ++crew)
            workers.start([&] {
                // Faults tell what is logged anyway, but for why it crashed.
                [[maybe_unused]] const FILE* quiet = freopen((folder / "log.txt").c_str(), "a", stderr);
                // Line by line, so that what was logged just before a crash reaches the file.
                setvbuf(stderr, nullptr, _IOLBF, 0);
                for (const int signal : {SIGSEGV, SIGABRT, SIGFPE}) std::signal(signal, tellOfCrash);
                openStage(look.stage);
                std::ofstream out(reports / fmt::format("{} {}", look.name(), crew));
                report(out, exhibits, look, *next);
            });
        // Moves the pointer to the next look's counter; it doesn't touch the count, and processes
        // already started keep their own copy of the pointer.
        ++next;
    }
    workers.join();
}

// Whether all is well.
bool showAll(std::vector<Exhibit> exhibits)
{
    const auto reports = folder / "reports";
    std::filesystem::create_directory(reports);
    Workers workers;
    lookOverAll(workers, exhibits, reports);
    // No picture in the first look means that the window crashed before it was taken or was not
    // reached, so it can't go on a sheet and isn't counted.
    std::erase_if(exhibits,
                  [](auto& crashed) { return !std::filesystem::exists(pictureOf(crashed, shown[0])); });
    for (size_t first = 0; first < exhibits.size(); first += columns * rows)
        workers.start([&] {
            makeSheet(exhibits, first, folder / fmt::format("sheet_{:02}.png", first / (columns * rows) + 1));
        });
    const bool noneCrashed = workers.join();
    const size_t faults = printFaults(reports);
    fmt::print("{} windows, {} faults; see {}\n", exhibits.size(), faults,
               (folder / "sheet_01.png").string());
    return noneCrashed && faults == 0;
}

bool printClass(const std::string& name, const std::string& layoutFile)
{
    openStage(looks[0].stage);
    const std::string written = CodeGeneratorDebug::windowClass(name, layoutFile);
    fmt::print("{}", written);
    return !written.empty();
}

// No window would open if there was a mistake in a script.
bool canServe()
{
    try {
        // Built only to see whether the constructor throws, and dropped at once.
        localserver::Server();
        return true;
    } catch (const std::exception& mistake) {
        fmt::print("{}\n", mistake.what());
        return false;
    }
}

bool show(const std::vector<std::string>& wanted)
{
    auto exhibits = Exhibits::all();
    if (!wanted.empty())
        std::erase_if(exhibits, [&](auto& each) {
            return !each.name.starts_with(wanted[0]) && each.feature != wanted[0];
        });
    if (wanted.size() > 1)
        for (auto& each : exhibits) each.player = wanted[1];
    if (exhibits.empty()) {
        fmt::print("There is no such window. There are:\n");
        for (const auto& each : Exhibits::all()) fmt::print("  {}\n", each.name);
        return false;
    }
    if (!canServe()) return false;

    // Old pictures have to go, since showAll() takes a missing one as the sign of a crash. Comes
    // after the checks, so a mistyped name destroys nothing.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    if (wanted.size() < 3) return showAll(exhibits);
    // Only the first match is filmed. strtof() gives 0 for a word that is no number.
    makeFilm(exhibits.front(), std::strtof(wanted[2].c_str(), nullptr));
    fmt::print("see {}\n", (folder / "film.png").string());
    return true;
}

}

int main(int count, char** arguments)
{
    setenv("SDL_AUDIODRIVER", "none", true); // a copied process would lack the thread that mixes sounds
    std::vector<std::string> wanted(arguments + 1, arguments + count);
    if (!wanted.empty() && wanted[0] == "long") {
        // Still a part of looks, but not its first element, so no buttons are pressed.
        shown = std::span(looks).last(1);
        wanted.erase(wanted.begin());
    }
    if (!wanted.empty() && wanted[0] == "readme") return makePoster(), 0;
    // With fewer or more words, "new" is looked up as the name of a window.
    const bool isNew = wanted.size() == 3 && wanted[0] == "new";
    return (isNew ? printClass(wanted[1], wanted[2]) : show(wanted)) ? 0 : 1;
}
