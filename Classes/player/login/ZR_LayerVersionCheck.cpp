#include "player/login/ZR_LayerVersionCheck.h"

#include "core/OCandCppHelper.h"
#include "core/text/Text.h"
#include "player/login/ZR_LayerFirstLogin.h"
#include "ui/message/ZR_Message.h"

using enum VersionManager::VersionStatus;

static double megabytes(long long bytes) { return bytes / 1048576.0; }

ZR_LayerVersionCheck::ZR_LayerVersionCheck()
{
    BIND(description, percent);
    bind("progress", m_progress);
    bind("bar", m_bar);
    BIND(m_pInitButton);
    click("onInitClicked", [this] { checkVersion(); });
    open("ccbfiles/gui_start_launcher.ccbi");
    checkVersion();
}

void ZR_LayerVersionCheck::checkVersion()
{
    showProgress("检查文件中，请稍后……", 0);
    m_update = make<VersionManager>();
    m_update->onChanged = bound(this, [this] { dirty(); });
    m_update->checkVersion();
}

void ZR_LayerVersionCheck::onResetWnd()
{
    const auto done = m_update->completeSize, all = m_update->totalSize;
    switch (m_update->status) {
    case Comparing: return;
    case FileListReady: return offerDownload();
    case Downloading:
        return showProgress(fillIn("下载中，进度：%.1fMB/%.1fMB。", megabytes(done), megabytes(all)),
                            all > 0 ? 100.f * done / all : 0);
    case NetworkError: return showRetry("请检查您的网络，点击屏幕任意位置可尝试重新连接");
    // He can play with what he has.
    case StorageError:
        ZR_Message::toast("无法写入存储空间，本次未能更新。请清理空间后再试。");
        return replaceLayer(make<ZR_LayerFirstLogin>());
    case Finished: return replaceLayer(make<ZR_LayerFirstLogin>());
    }
}

void ZR_LayerVersionCheck::offerDownload()
{
    if (OCandCppHelper::isconnectWIFI()) {
        m_update->download();
        return onResetWnd();
    }
    static constexpr auto question =
        "您当前未使用wifi连接，2G网络更新较慢，此次更新的大小为%.1fMB，请问您是否需要继续更新？";
    ZR_Message::box(
        {.title = "",
         .text = fillIn(question, megabytes(m_update->totalSize)),
         .yes = "继续更新",
         .no = "稍后更新",
         .then = bound(this, [this] { m_update->download(); }),
         .otherwise = bound(this, [this] { showRetry("更新暂未进行，点击屏幕任意位置，重新检查更新。"); })});
}

void ZR_LayerVersionCheck::showProgress(std::string_view text, float share)
{
    description->setText(text);
    percent->setText(fillIn("%.1f%%", share));
    m_bar->setPercent(share);
    m_progress->setVisible(true);
    m_pInitButton->setEnabled(false);
}

void ZR_LayerVersionCheck::showRetry(std::string_view text)
{
    description->setText(text);
    m_progress->setVisible(false);
    m_pInitButton->setEnabled(true);
}
