/*
 * Lists the public notices and leads into the main scene. The constructor opens the layout and
 * follows the notice data; onResetWnd fills the list from it, each row opening its notice in a
 * window above. The button replaces the whole scene, and leaving it drops unused pictures and
 * starts the main music.
 */
#include "player/login/ZR_SceneNotice.h"

#include "core/ZR_Audio.h"
#include "engine/Director.h"
#include "player/home/ZR_SceneMain.h"
#include "player/login/ZR_LayerNoticeSub.h"

namespace {

// A notice in the list: its picture and title. A touch opens it.
class ZR_LayerNoticeUnit : public View
{
public:
    ZR_LayerNoticeUnit(const ZR_NoticeSubData& page, std::function<void()> clicked)
    {
        BIND(button, titleTTF);
        click("onClicked", std::move(clicked));
        open("ccbfiles/obj_notice_unit.ccbi");
        // Without a picture of that name the button keeps the one from the layout.
        if (Picture::named(page.pictureFile())) button->setPicture(page.pictureFile());
        titleTTF->setText(page.title);
    }

private:
    Ref<Button> button;
    Ref<Label> titleTTF;
};

}

ZR_SceneNotice::ZR_SceneNotice()
{
    BIND(Content);
    click("onClickEnterGame", [] { director::replaceScene(ZR_SceneMain::makeScene()); });
    open("ccbfiles/gui_warning_login.ccbi");
    follow<ZR_PublicNoticeData>(); // loading doesn't wait for them
    playOpening();
}

Ref<Scene> ZR_SceneNotice::makeScene()
{
    const auto scene = make<Scene>();
    scene->add(make<ZR_SceneNotice>());
    return scene;
}

void ZR_SceneNotice::onResetWnd()
{
    Content->show(ZR_PublicNoticeData::getInstance()->pages, [this](const ZR_NoticeSubData& page, int) {
        // The page is captured by copy, so that a later touch doesn't depend on the store's list,
        // which may have been refilled by then.
        return make<ZR_LayerNoticeUnit>(page, [this, page] { pushLayer(make<ZR_LayerNoticeSub>(page)); });
    });
}

void ZR_SceneNotice::onExit()
{
    View::onExit();
    director::dropUnusedPictures();
    ZR_Audio::getInstance()->playMainMusic();
}
