#include "generals/widgets/ZR_LayerGeneralInformation.h"

#include "team/data/ZR_TeamData.h"

#include "core/net/Request.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_LayerGeneralInformation::ZR_LayerGeneralInformation(const GerLook& look, const GerData* general)
{
    bind("attribute", m_attributes);
    open("ccbfiles/obj_general_information.ccbi");
    if (!look) return;

    m_attributes[0]->setText(std::to_string(general ? general->gerAttack : look.kind->gerAttack));
    m_attributes[1]->setText(std::to_string(general ? general->gerHpMax : look.kind->gerHpMax));
    // What the lineup adds to a general the server alone knows.
    const bool inTeam = ZR_TeamData::getInstance()->checkInTeam(general);
    if (inTeam && general->attributeList.empty()) {
        once(10417, &ZR_LayerGeneralInformation::sc_ger_dtl);
        Request(10416).u64(general->gerID).sendAndWait(15);
    } else {
        showValues(inTeam ? general->attributeList : look.kind->talentList);
    }
}

void ZR_LayerGeneralInformation::showValues(const std::vector<ZR_DestinyAttribute>& attributes)
{
    for (int type = 3; type <= 16; ++type) {
        const auto found = std::ranges::find(attributes, type, &ZR_DestinyAttribute::type);
        const float value = found == attributes.end() ? 0 : found->value;
        m_attributes[static_cast<size_t>(type) - 1]->setText(ZR_DestinyAttribute::amountOf(type, value));
    }
    arrange();
}

void ZR_LayerGeneralInformation::sc_ger_dtl(SerBuffer& reply)
{
    static constexpr int order[] = {11, 12, 7, 8, 9, 10, 13, 14, 15, 16, 3, 4, 5, 6};
    ZR_Message::removeWait();
    GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(reply.u64());
    if (!general) return;

    general->attributeList.clear();
    for (int type : order)
        general->attributeList.push_back({type, static_cast<float>(static_cast<int16_t>(reply.u16())), {}});
    showValues(general->attributeList);
}
