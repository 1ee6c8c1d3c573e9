/*
 * Fills sixteen labels, attack and HP at once and the rest from a list of attributes. A general in
 * the lineup whose list is still empty is asked for at the server, and onResetWnd fills the labels
 * in once the list has come.
 */
#include "generals/widgets/ZR_LayerGeneralInformation.h"

#include "team/data/ZR_TeamData.h"

#include <algorithm>

ZR_LayerGeneralInformation::ZR_LayerGeneralInformation(const GerLook& look, const GerData* general)
{
    bind("attribute", m_attributes);
    open("ccbfiles/obj_general_information.ccbi");
    if (!look) return;

    m_attributes[0]->setText(std::to_string(general ? general->gerAttack : look.kind->gerAttack));
    m_attributes[1]->setText(std::to_string(general ? general->gerHpMax : look.kind->gerHpMax));
    const bool inTeam = ZR_TeamData::getInstance()->checkInTeam(general);
    // inTeam must imply a general, since he is dereferenced here. Outside the lineup the talents
    // of the kind are shown.
    if (!inTeam || !general->attributeList.empty()) {
        showValues(inTeam ? general->attributeList : look.kind->talentList);
        return;
    }
    m_uid = general->gerID;
    follow<ZR_GerManager>();
    ZR_GerManager::getInstance()->cs_ger_dtl(m_uid);
}

void ZR_LayerGeneralInformation::onResetWnd()
{
    const GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(m_uid);
    if (general && !general->attributeList.empty()) showValues(general->attributeList);
}

void ZR_LayerGeneralInformation::showValues(const std::vector<ZR_DestinyAttribute>& attributes)
{
    // Types count from 1 and labels from 0, so type 3 goes to label 2. Types 1 and 2 were set by
    // the constructor; a type missing from the list shows as 0.
    for (int type = 3; type <= 16; ++type) {
        const auto found = std::ranges::find(attributes, type, &ZR_DestinyAttribute::type);
        const float value = found == attributes.end() ? 0 : found->value;
        m_attributes[size_t(type) - 1]->setText(ZR_DestinyAttribute::amountOf(type, value));
    }
}
