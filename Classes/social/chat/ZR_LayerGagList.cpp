/*
 * Lists the muted names, each with a button that lifts the mute. onResetWnd() fills the list from
 * ZR_ChatDataManager, which the window follows.
 */
#include "social/chat/ZR_LayerGagList.h"

#include "social/chat/data/ZR_ChatDataManager.h"

#include "engine/nodes/List.h"

namespace {

class ZR_NodeGagUnit : public View
{
public:
    explicit ZR_NodeGagUnit(const std::string& name)
    {
        Ref<Label> m_pRoleName;
        BIND(m_pRoleName);
        // The name is copied, since the tap comes long after the constructor's reference has
        // ended.
        click("onDelClick", [this, name] {
            ZR_ChatDataManager::getInstance()->cs_ungag_one(name);
            // The name has already left the store's list by now, without waiting for the server,
            // so the redrawn window lacks it.
            if (auto* window = above<ZR_LayerGagList>(this)) window->dirty();
        });
        open("ccbfiles/obj_chat_prohibitgoal.ccbi");
        m_pRoleName->setText(name);
    }
};

}

ZR_LayerGagList::ZR_LayerGagList()
{
    BIND(m_pNodeList);
    click("onCloseClick", [this] { popLayer(); });
    follow<ZR_ChatDataManager>();
    open("ccbfiles/gui_chat_prohibitchat.ccbi");
}

void ZR_LayerGagList::onResetWnd()
{
    m_pNodeList->show(ZR_ChatDataManager::getInstance()->getGagArray(),
                      [](auto& name, int) { return make<ZR_NodeGagUnit>(name); });
}
