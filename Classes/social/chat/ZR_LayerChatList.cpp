/*
 * Shows the lines of one channel and sends what the player types. choose() sets the channel, asks
 * for its history if need be and marks the window dirty; onResetWnd() then builds everything anew
 * from the stores it follows. Each line becomes a ZR_NodeChatInformation, whose text textOf()
 * fills into a template. A sent line isn't added to the list here but reaches it through
 * ZR_ChatDataManager.
 */
#include "social/chat/ZR_LayerChatList.h"

#include "events/data/ZR_MoneyEevntManager.h"
#include "guild/data/Messages.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TitleManager.h"
#include "social/chat/ZR_LayerChatBoard.h"
#include "social/chat/ZR_LayerGagList.h"
#include "social/data/Messages.h"
#include "social/widgets/Talk.h"

#include "core/text/Text.h"
#include "ui/RichBox.h"
#include "ui/message/ZR_Message.h"

#include "engine/Director.h"
#include "engine/Utf8.h"
#include "engine/nodes/EditBox.h"
#include "engine/nodes/List.h"

namespace {

// What he is in his guild, or in the realm; what tables say in brackets is left out.
std::string titleOf(const ZR_ChatData& line)
{
    // Stays empty for a title that isn't found.
    std::string name;
    if (line.channel == ZR_ChatData::Guild) {
        const auto* office = ZR_GuildDataManager::getInstance()->getOfficalPositionNameByID(line.guildJob);
        name = office ? *office : "成员";
    } else if (const auto* title = ZR_TitleManager::getInstance()->getTitleByID(line.title))
        name = title->name;
    // "太守[3]" becomes "太守"; without a bracket find() gives npos and the whole name stays.
    return name.substr(0, name.find('['));
}

std::string textOf(const ZR_ChatData& line)
{
    // These values are the template ids given to getTempleteByID(), from Other as 0 to Guild as 3,
    // so their order must match the table.
    enum Look : uint16_t { Other, Own, Emperor, Guild };
    const bool isEmperor = line.name == ZR_MoneyEevntManager::getInstance()->emperorName;
    // The first match wins: in the guild even the emperor gets the Guild look, and in the world
    // his own line looks like Emperor to himself, not Own.
    const Look look = line.channel == ZR_ChatData::Guild               ? Guild
                      : isEmperor                                      ? Emperor
                      : line.roleID == ZR_RoleData::getInstance()->uid ? Own
                                                                       : Other;
    constexpr size_t longest = 120; // characters, whatever another client may send
    // Cut by characters and only then encoded, so that the end can't split a UTF-8 sequence: 120
    // Chinese characters stay whole, though they take about 360 bytes.
    const std::string text = plainText(encoded(characters(line.text).substr(0, longest)));
    const auto moment = time_t(uint32_t(line.time));
    tm at{};
    // The hour shown is that of the phone's time zone.
    localtime_r(&moment, &at);

    const std::string shown = ZR_ChatDataManager::getInstance()->getTempleteByID(look),
                      name = plainText(line.name);
    // This look is filled without a title. Arguments must match the template's places in number
    // and order.
    if (look == Emperor) return fillIn(shown, name, text, at.tm_hour, at.tm_min, at.tm_sec);
    return fillIn(shown, titleOf(line), name, text, at.tm_hour, at.tm_min, at.tm_sec);
}

// One line; a tap leads to its speaker.
class ZR_NodeChatInformation : public View
{
public:
    explicit ZR_NodeChatInformation(const ZR_ChatData& line)
    {
        Ref<Node> m_pNodeText;
        BIND(m_pNodeText);
        click("onClickRole", [this, name = line.name, role = line.roleID] {
            auto* window = above<ZR_LayerChatList>(this);
            // No box opens for the player's own line, nor while another window already lies over
            // the chat.
            if (!window || window->getSubLayer() || name == ZR_RoleData::getInstance()->name) return;
            window->openOver(make<ZR_LayerChatBoard>(name, role));
        });
        Node* row = open("ccbfiles/obj_chat_information.ccbi");
        if (!row) return;

        // The width is fixed and the height comes from the text, so it is measured before the row
        // gets its size.
        const auto text = make<RichBox>(Size{m_pNodeText->size().width, 0}, textOf(line));
        // A text 50 high in a node of 20 makes the row 30 higher; a shorter one shrinks it.
        const float more = text->size().height - m_pNodeText->size().height;
        row->setSize({row->size().width, row->size().height + more});
        m_pNodeText->add(text);
        setSize(row->size());
    }
};

}

static std::string tooEarly()
{
    return fillIn(getText(10000666), ZR_RoleData::getInstance()->openLevel(Feature::Chat));
}

void openChat(ZR_ChatData::Channel channel)
{
    constexpr int z = 7;
    Scene* scene = director::runningScene();
    if (!scene) return;
    // The old chat goes first, so the scene holds one at most and it starts on the wanted channel.
    scene->removeChildren(ZR_LayerChatList::kTag);
    scene->add(make<ZR_LayerChatList>(channel), z, ZR_LayerChatList::kTag);
}

ZR_LayerChatList::ZR_LayerChatList(Channel channel)
{
    BIND(m_pNodeChat, m_pLabelMoney, m_pMenuItem, m_pSend, m_pGuildClicked, m_pWorldClicked, m_pNodeEdit);
    click("onWorldClicked", [this] { choose(Channel::World); });
    click("onGuildClicked", [this] { choose(Channel::Guild); });
    click("onCommitClicked", [this] { send(); });
    click("onGogClicked", [this] { openOver(make<ZR_LayerGagList>()); });
    click("onBackClicked", [this] { popQuietly(); });
    click("onSendTouch", [] { ZR_Message::toast(tooEarly()); });
    follow<ZR_ChatDataManager, ZR_RoleData, ZR_MoneyEevntManager>();
    // Reads m_channel when it runs, not now; choose() at the end of the constructor gives it its
    // first value.
    const auto askAgain = [this] { choose(m_channel); };
    onYes(message::admitMember, askAgain, 0); // a guild has taken him in, where others have talked before
    open("ccbfiles/gui_main_chat.ccbi");
    m_pNodeEdit->onFull = sayFull;
    // Must come after open(), since choose() already scrolls the bound list.
    choose(channel);
}

void ZR_LayerChatList::choose(Channel channel)
{
    // Sends nothing if the history is known or the player has no guild, so changing to and fro is
    // cheap.
    ZR_ChatDataManager::getInstance()->cs_talk_recent_list(channel);
    m_channel = channel;
    m_pNodeChat->scrollToEnd();
    dirty();
}

void ZR_LayerChatList::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    const bool canTalk = role->isOpen(Feature::Chat);
    m_pMenuItem->setVisible(!canTalk);
    m_pNodeEdit->setPlaceholder(canTalk ? getText(10000667) : tooEarly());
    m_pLabelMoney->setText(getNumChangeShow(role->allGold()));
    m_pWorldClicked->setSelected(m_channel == Channel::World);
    m_pGuildClicked->setSelected(m_channel == Channel::Guild);
    rest(m_pSend, ZR_ChatDataManager::getInstance()->secondsToTalk());
    showLines();
}

void ZR_LayerChatList::showLines()
{
    const auto* chat = ZR_ChatDataManager::getInstance();
    auto lines = chat->lines(m_channel);
    // `lines` is a copy: muted speakers vanish from view only, and their lines are back once they
    // are unmuted.
    std::erase_if(lines, [chat](auto& line) { return chat->isCheckIsInGAG(line.name); });

    // Without a guild the empty list invites him to join one instead of to speak first.
    const bool isOutside = m_channel == Channel::Guild && !ZR_RoleData::getInstance()->clan;
    m_pNodeChat->setEmptyText(isOutside ? "加入联盟，便可与盟友在此畅谈" : "还没有人说话，主公先开口吧");
    m_pNodeChat->show(std::move(lines), [](auto& line, int) { return make<ZR_NodeChatInformation>(line); });
}

void ZR_LayerChatList::send()
{
    if (!ZR_RoleData::getInstance()->isOpen(Feature::Chat)) return ZR_Message::toast(tooEarly());
    const std::string text = sayable(m_pNodeEdit);
    if (text.empty()) return;
    // Caught before anything is sent, so the typed text isn't lost.
    if (m_channel == Channel::Guild && !ZR_RoleData::getInstance()->clan)
        return ZR_Message::toast(getText(10000664));
    // The last argument is run by cs_talk() only once the server has accepted the line, not after
    // a refusal.
    ZR_ChatDataManager::getInstance()->cs_talk(m_channel, text, emptyOnceSaid(m_pNodeEdit));
    expect(message::talk, [this] { m_pNodeChat->scrollToEnd(); });
}
