/*
 * Answers questions to the description tables and shows their entries as messages. Everything goes
 * through GetConfigCommon, and a missing file, entry or value ends as an empty text. The two
 * functions that show something take their words from reasonOf, which puts a general text in place
 * of an empty one.
 */
#include "core/text/ZR_GameInfo.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

const std::string& ZR_GameInfo::GetConfigValue(std::string_view file, uint16_t id, std::string_view name)
{
    // Callers get a reference, so the empty text has to outlast the call.
    static const std::string none;
    const auto* entry = GetConfigCommon(file, id);
    return entry ? entry->toString(name) : none;
}

const std::string& ZR_GameInfo::GetDescription(std::string_view file, uint16_t id)
{
    return GetConfigValue(file, id, "zh");
}

const DescriptionCommonUnit* ZR_GameInfo::GetConfigCommon(std::string_view file, uint16_t id)
{
    return ZR_DescriptionCommonTable::getInstance()->getDesCommon(file, id);
}

// The server may know results that the tables of this client lack.
static const std::string& reasonOf(std::string_view file, uint16_t result)
{
    const std::string& reason = ZR_GameInfo::GetDescription(file, result);
    return reason.empty() ? getText(10000030) : reason;
}

void ZR_GameInfo::ShowWndTip(std::string_view file, uint16_t id)
{
    ZR_Message::box({GetDescription("gameinfo.xml", 23), reasonOf(file, id), getText(10000005)});
}

void ZR_GameInfo::ShowWndTipLite(std::string_view file, uint16_t id)
{
    ZR_Message::toast(reasonOf(file, id));
}
