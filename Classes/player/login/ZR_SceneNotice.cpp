#include "player/login/ZR_SceneNotice.h"

#include "core/ZR_Audio.h"
#include "engine/Director.h"
#include "player/home/ZR_SceneMain.h"

static std::string fileOf(const ZR_NoticeSubData& page)
{
    return page.picture.ends_with(".png") ? page.picture : page.picture + ".png";
}

ZR_SceneNotice::ZR_SceneNotice()
{
    bind("Content", Content);
    click("onClickEnterGame", [] { director::replaceScene(ZR_SceneMain::scene()); });
    open("ccbfiles/gui_warning_login.ccbi");
    playOpening();
}

Ref<Scene> ZR_SceneNotice::scene()
{
    const auto scene = make<Scene>();
    scene->add(make<ZR_SceneNotice>());
    return scene;
}

void ZR_SceneNotice::onResetWnd()
{
    Content->show(ZR_PublicNoticeData::getInstance()->pages, [this](const ZR_NoticeSubData& page, int) {
        return make<ZR_LayerNoticeUnit>(page,
                                        [this, page] { pushLayer(make<ZR_LayerNoticeSub>(page), true); });
    });
}

void ZR_SceneNotice::onExit()
{
    View::onExit();
    director::dropUnusedPictures();
    ZR_Audio::getInstance()->playMainMusic();
}

ZR_LayerNoticeUnit::ZR_LayerNoticeUnit(const ZR_NoticeSubData& page, std::function<void()> clicked)
{
    bind("button", button);
    bind("titleTTF", titleTTF);
    click("onClicked", std::move(clicked));
    open("ccbfiles/obj_notice_unit.ccbi");
    if (Picture::named(fileOf(page))) button->setPicture(fileOf(page));
    titleTTF->setText(page.title);
}

ZR_LayerNoticeSub::ZR_LayerNoticeSub(const ZR_NoticeSubData& page)
{
    bind("icon", icon);
    bind("title", title);
    bind("titleTTF", titleTTF);
    click("onBuyClicked", [this] { popLayer(true); });
    open("ccbfiles/gui_notice_sub.ccbi");
    icon->setPicture(fileOf(page));
    title->setText(page.title);
    titleTTF->setText(page.text);
    arrange();
}
