#include "contests/widgets/LordHead.h"

#include "contests/data/ZR_OnesData.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TitleManager.h"
#include "team/data/ZR_TeamData.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/View.h"

namespace {

// Called ZR_NodeEmperorHead among the lords of one server, and ZR_NodeOnesBet among those of several.
class LordHead : public View
{
public:
    LordHead(const Lord& lord, bool onThrone)
    {
        Ref<Label> roleName, roleserver;
        Ref<Sprite> roleIcon;
        BIND(roleName, roleIcon);
        if (lord.server) BIND(roleserver);
        click("onCompareClick", [uid = lord.uid, server = lord.server] {
            if (uid == ZR_RoleData::getInstance()->uid) return ZR_Message::toast("不能对比自己");
            ZR_TeamData::getInstance()->cs_ger_view_other(uid, server);
        });
        open(lord.server ? "ccbfiles/obj_role_unit5.ccbi" : "ccbfiles/obj_role_unit4.ccbi");
        roleIcon->setPicture(lordFace(lord.title, lord.sex));
        roleName->setText(onThrone ? "" : shortName(lord.name, 5));
        if (roleserver) roleserver->setText(onThrone ? "" : serverMark(lord.server));
    }
};

}

Ref<Node> lordHead(const Lord& lord, bool onThrone) { return make<LordHead>(lord, onThrone); }
