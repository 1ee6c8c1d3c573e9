#include "core/text/ZR_GameInfo.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

const std::string& ZR_GameInfo::GetConfigValue(std::string_view file, uint16_t id, std::string_view name)
{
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

void ZR_GameInfo::ShowWndTip(std::string_view file, uint16_t id)
{
    ZR_Message::box({GetDescription("gameinfo.xml", 23), GetDescription(file, id), getText(10000005)});
}

void ZR_GameInfo::ShowWndTipLite(std::string_view file, uint16_t id)
{
    ZR_Message::toast(GetDescription(file, id));
}
