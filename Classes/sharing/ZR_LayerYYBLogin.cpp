#include "sharing/ZR_LayerYYBLogin.h"

ZR_LayerYYBLogin::ZR_LayerYYBLogin()
{
    click("onConfirmQQClicked", [this] { popLayer(false); });
    click("onConfirmWXClicked", [this] { popLayer(false); });
    open("ccbfiles/gui_warning_yyb.ccbi");
}
