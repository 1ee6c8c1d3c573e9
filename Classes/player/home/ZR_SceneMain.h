#pragma once

#include "player/data/Pages.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/Director.h"

class ZR_LayerRoleInfoHeader;
class ZR_LayerWarningHeader;
struct DayFetched;

// The game, once the player is in it: the header with what he owns, the seven tabs of the command bar, and between them
// one page at a time.
class ZR_SceneMain : public ZR_LayerWindow
{
public:
    static constexpr int kTag = 101; // on its scene

    static Ref<Scene> makeScene();
    static ZR_SceneMain* running(); // null while another scene runs

    ZR_SceneMain();

    // Opens a page by its number; `sub` chooses a part of it.
    void enterLayer(int main, int sub);
    void show_role_info(bool shown);

    void onEnter() override;
    void onSubLayerClosed() override { enterLayer(page::home.main, 0); }

private:
    void press(Page tab);
    void updateButton();
    void update_fb_times();
    void tickOfRecovery();
    void tellRise();
    void will_go_next_layer();
    void delete_drop_msg();

    void tellFetched(const DayFetched& fetched);
    void sendInviteCode();

    int m_main = 0, m_sub = 0;
    Weak<ZR_LayerWindow> m_page; // that they have opened: he may have gone on from there
    Ref<ZR_LayerRoleInfoHeader> m_header;
    Ref<ZR_LayerWarningHeader> m_news;
    std::array<Ref<Button>, 7> m_buttons;
    Ref<Node> m_pNodeEnergyEffect;
    Badge m_fb;

    double m_pressedAt = -1; // the tab that is open answers once a second
};
