#include "player/login/ZR_SceneInitGer.h"

#include "core/GameApplication.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "engine/Director.h"
#include "engine/files/Settings.h"
#include "player/data/FirstSteps.h"
#include "player/data/ZR_ServerList.h"
#include "player/widgets/ZR_LayerTutorialDialog.h"
#include "ui/message/ZR_Message.h"

namespace {

constexpr struct {
    const char *name, *card;
    size_t candidate; // his row in the table
} leaders[] = {{"曹 操", "ccbfiles/obj_role_choose1.ccbi", 2},
               {"刘 备", "ccbfiles/obj_role_choose0.ccbi", 1},
               {"孙 权", "ccbfiles/obj_role_choose2.ccbi", 3}};
constexpr int firstShown = 2;

struct ZR_LayerChooseRole : View {
    explicit ZR_LayerChooseRole(const char* card) { open(card); }
};

}

ZR_SceneInitGer::ZR_SceneInitGer()
{
    eachRow("xml/chooseger.xml", [this](Row row) {
        m_candidates.push_back({int(row.number("typeid")), int(row.number("shop"))});
    });
    BIND(chooseGer, m_pMenuItemWei, m_pMenuItemShu, m_pMenuItemWu);
    const auto showKingdom = [this] { m_kingdoms.show(m_cards->index()); };
    click("onLeftClicked", [=, this] {
        m_cards->moveToNextRigth();
        showKingdom();
    });
    click("onRightClicked", [=, this] {
        m_cards->moveToNextLeft();
        showKingdom();
    });
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onBackClicked", showLogin);
    open("ccbfiles/gui_role_chooseger0.ccbi");

    m_cards = make<ZR_LayerCycleScrollView>(chooseGer->size());
    m_cards->speed = 0.3f;
    m_cards->onTurned = showKingdom;
    m_cards->show(
        std::size(leaders),
        [this](int index) {
            const auto page = make<Node>();
            const auto card = make<ZR_LayerChooseRole>(leaders[index].card);
            page->setSize(chooseGer->size());
            card->setPosition((page->size().width - card->size().width) / 2,
                              (page->size().height - card->size().height) / 2);
            page->add(card);
            return page;
        },
        firstShown);
    chooseGer->add(m_cards);
    m_kingdoms.set({m_pMenuItemWei, m_pMenuItemShu, m_pMenuItemWu},
                   [this](int index) { m_cards->moveNodeByIndex(index); });
    showKingdom();
}

void chooseFirstGeneral() { director::replaceScene(ZR_SceneInitGer::makeScene()); }

Ref<Scene> ZR_SceneInitGer::makeScene()
{
    const auto scene = make<Scene>();
    scene->add(make<ZR_SceneInitGer>());
    scene->add(make<ZR_LayerTutorialDialog>("主公，请选择追随您的义军主将~~", true, 1));
    return scene;
}

const ZR_SceneInitGer::quillmore_init_ger* ZR_SceneInitGer::chosen() const
{
    const size_t candidate = leaders[m_cards->index()].candidate;
    return candidate < m_candidates.size() ? &m_candidates[candidate] : nullptr;
}

void ZR_SceneInitGer::onCommitClicked()
{
    const auto choose = [this, him = chosen()] {
        if (!him) return;
        cs_role_select_ger(this, him->type, [shop = him->shop] {
            settings::set("LastBuyGerIndex", shop);
            startLoading();
        });
    };
    ZR_Message::box({.title = "提示",
                     .text = fillIn("你确定选择[%s]\n作为你的首位主将吗？", leaders[m_cards->index()].name),
                     .yes = "是 的",
                     .no = "算 了",
                     .then = bound(this, choose)});
}
