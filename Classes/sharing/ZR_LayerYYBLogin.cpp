/*
 * Shows a window with two account buttons, either of which closes it.
 */
#include "sharing/ZR_LayerYYBLogin.h"

ZR_LayerYYBLogin::ZR_LayerYYBLogin()
{
    click("onConfirmQQClicked", [this] { popQuietly(); });
    click("onConfirmWXClicked", [this] { popQuietly(); });
    open("ccbfiles/gui_warning_yyb.ccbi");
}
