#include "player/login/ZR_SceneRoleCreate.h"

#include "core/Dice.h"
#include "core/GameApplication.h"
#include "core/net/Refusal.h"
#include "core/net/Request.h"
#include "core/text/Tables.h"
#include "engine/Director.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "player/login/AccountForm.h"
#include "ui/message/ZR_Message.h"

ZR_SceneRoleCreate::ZR_SceneRoleCreate()
{
    eachRow("xml/role_name.xml", [this](Row row) {
        const auto type = row.number("type");
        if (type == 0) m_surnames.emplace_back(row["name"]);
        if (type == 1) m_names[Man].emplace_back(row["name"]);
        if (type == 2) m_names[Woman].emplace_back(row["name"]);
    });
    on(10004, &ZR_SceneRoleCreate::sc_account_create);
    bind("chooseGer", chooseGer);
    bind("m_pMenuItemWoman", m_pMenuItemWoman);
    bind("m_pMenuItemMan", m_pMenuItemMan);
    bind("Account", Account);
    bind("m_pNodeKey", m_pNodeKey);
    bind("key", key);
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
        picture->setScale(std::min(1.f, page->size().height / picture->size().height));
        picture->setPosition(page->size().width / 2, page->size().height / 2);
        page->add(picture);
        return page;
    });
    chooseGer->add(m_figures);
    m_tabs.set({m_pMenuItemWoman, m_pMenuItemMan}, [this](int chosen) {
        m_figures->moveNodeByIndex(chosen);
        onFigureChanged();
    });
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
    if (Account->text() == m_proposed) randomName();
}

void ZR_SceneRoleCreate::randomName()
{
    const auto& names = m_names[figure()];
    if (m_surnames.empty() || names.empty()) return;
    const auto anyOf = [](const auto& words) { return words[size_t(dice(int(words.size()))) - 1]; };
    m_proposed = anyOf(m_surnames) + anyOf(names);
    Account->setText(m_proposed);
}

void ZR_SceneRoleCreate::onCommitClicked()
{
    using namespace accountform;
    std::string name = Account->text();
    std::erase(name, ' ');
    Account->setText(name);
    if (isFine({{name.empty(), 10000670, 10000019}, {hasForbiddenWord(name), 10000020, 10000019}}))
        cs_account_create(name);
}

void ZR_SceneRoleCreate::cs_account_create(const std::string& name)
{
    Request(10003).text(name).u8(figure() == Man ? 1 : 2).u16(ZR_SDKManager::platform).sendAndWait(10);
}

void ZR_SceneRoleCreate::sc_account_create(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{0, 10000671},
                                      {2, 10000030},
                                      {3, 10000672},
                                      {4, 10000673},
                                      {5, 10000674},
                                      {6, 10000675},
                                      {Refusal::Other, 10000676}};
    constexpr int created = 1, existsAlready = 6;
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result == existsAlready) chooseFirstGeneral();
    if (result != created) return tell(result, why);
    auto* role = ZR_RoleData::getInstance();
    role->name = Account->text();
    role->checkIsNewUser();
    ZR_ServerList::getInstance()->inviteCode = key->text();
    chooseFirstGeneral();
}
