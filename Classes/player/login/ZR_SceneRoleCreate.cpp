/*
 * Builds the choice of a lord's figure and name and sends both to create the account. The page
 * shown by the cycling view decides the figure; arrows, tabs and the view's own turning end in
 * onFigureChanged, which brings the tabs and the proposed name into line. On commit the name is
 * cleaned and checked before it is sent, and the choice of the first general is handed along as
 * the next step.
 */
#include "player/login/ZR_SceneRoleCreate.h"

#include "core/Dice.h"
#include "core/GameApplication.h"
#include "core/OCandCppHelper.h"
#include "core/text/Tables.h"
#include "engine/Director.h"
#include "engine/Utf8.h"
#include "player/data/FirstSteps.h"
#include "player/data/ZR_ServerList.h"
#include "player/login/AccountForm.h"

ZR_SceneRoleCreate::ZR_SceneRoleCreate()
{
    eachRow("xml/role_name.xml", [this](Row row) {
        const auto type = row.number("type");
        // Type 0 is a surname, shared by both figures; 1 and 2 are first names for a man and a
        // woman. Other types are passed over.
        if (type == 0) m_surnames.emplace_back(row["name"]);
        if (type == 1) m_names[Man].emplace_back(row["name"]);
        if (type == 2) m_names[Woman].emplace_back(row["name"]);
    });
    BIND(chooseGer, m_pMenuItemWoman, m_pMenuItemMan, Account, m_pNodeKey, key);
    click("onLeftClicked", [this] {
        m_figures->moveToNextRigth();
        onFigureChanged();
    });
    click("onRightClicked", [this] {
        m_figures->moveToNextLeft();
        onFigureChanged();
    });
    click("onRandomClicked", [this] { randomName(); });
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onBackClicked", showLogin);
    open("ccbfiles/gui_role_create.ccbi");
    m_pNodeKey->setVisible(ZR_ServerList::getInstance()->isShowCode);
    arrange();

    m_figures = make<ZR_LayerCycleScrollView>(chooseGer->size());
    m_figures->speed = 0.3f;
    m_figures->onTurned = [this] { onFigureChanged(); };
    m_figures->show(2, [this](int figure) {
        const auto page = make<Node>();
        const auto picture = make<Sprite>(figure == Man ? "figure_man.png" : "figure_woman.png");
        page->setSize(chooseGer->size());
        // Shrinks a picture taller than the page but doesn't enlarge a smaller one: on a page 400
        // high, one of 800 gets the scale 0.5.
        picture->setScale(std::min(1.f, page->size().height / picture->size().height));
        picture->setPosition(page->size().width / 2, page->size().height / 2);
        page->add(picture);
        return page;
    });
    chooseGer->add(m_figures);
    // The order must follow Figure, since the tab's index is used as the page: 0 is the woman, 1
    // the man.
    m_tabs.set({m_pMenuItemWoman, m_pMenuItemMan}, [this](int chosen) {
        m_figures->moveNodeByIndex(chosen);
        onFigureChanged();
    });
    // If the box opens empty, it equals the empty m_proposed, and so this also fills in the first
    // name.
    onFigureChanged();
}

void makeLord() { director::replaceScene(ZR_SceneRoleCreate::makeScene()); }

Ref<Scene> ZR_SceneRoleCreate::makeScene()
{
    const auto scene = make<Scene>();
    scene->add(make<ZR_SceneRoleCreate>());
    return scene;
}

void ZR_SceneRoleCreate::onFigureChanged()
{
    m_tabs.show(figure());
    // Text that differs from m_proposed was typed by the player and is kept when the figure turns.
    if (Account->text() == m_proposed) randomName();
}

void ZR_SceneRoleCreate::randomName()
{
    const auto& names = m_names[figure()];
    // With no words to choose from, the box keeps its text and the dice aren't thrown.
    if (m_surnames.empty() || names.empty()) return;
    // The dice count from 1, the words from 0: of five words, a throw of 5 takes index 4.
    const auto anyOf = [](const auto& words) { return words[size_t(dice(int(words.size()))) - 1]; };
    m_proposed = anyOf(m_surnames) + anyOf(names);
    Account->setText(m_proposed);
}

void ZR_SceneRoleCreate::onCommitClicked()
{
    using namespace accountform;
    std::u32string letters = characters(Account->text());
    std::erase(letters, U' ');
    std::erase(letters, U'\u3000'); // a blank of the Chinese keyboard
    const std::string name = encoded(letters);
    // Written back so that the player sees the very name that is checked and sent: "Liu Bei"
    // becomes "LiuBei".
    Account->setText(name);
    const Check checks[] = {{name.empty(), 10000670, 10000019},
                            {!OCandCppHelper::safeContentChect(name), 50000131, 10000019},
                            {hasForbiddenWord(name), 10000020, 10000019}};
    if (isFine(checks)) cs_account_create(this, name, figure() == Man, key->text(), chooseFirstGeneral);
}
