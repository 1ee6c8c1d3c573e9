#pragma once

#include "core/update/VersionManager.h"
#include "ui/ZR_LayerWindow.h"

// The first window of a run: it brings the game's resources up to date, and gives way to the login. After a failure, or
// when the player has put the update off, a tap anywhere tries again.
class ZR_LayerVersionCheck : public ZR_LayerWindow
{
public:
    ZR_LayerVersionCheck();

    void onResetWnd() override;
    VersionManager& update() const { return *m_update; }

private:
    void checkVersion();
    void offerDownload();
    void showProgress(std::string_view text, float share); // of a hundred
    void showRetry(std::string_view text);

    Ref<VersionManager> m_update;
    Ref<Label> description, percent;
    Ref<Node> m_progress;
    Ref<ProgressBar> m_bar;
    Ref<Button> m_pInitButton;
};
