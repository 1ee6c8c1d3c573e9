/*
 * Keeps one lord's messages in m_lists, one list per key, and carries them to and from an XML
 * file. load_file runs once, when the server has named the lord, and joins what was saved with
 * what has already come in. Later changes merely mark the data as changed; flush_all_chat_msgs
 * writes the file when "event_save" is posted or the object is destroyed. m_written holds the
 * finished XML of lists that have not changed, so a flush formats just the others again.
 */
#include "social/friends/data/ZR_LocalChatData.h"

#include "player/data/Messages.h"

#include "engine/Log.h"
#include "engine/Notifications.h"
#include "engine/Utf8.h"
#include "engine/files/Files.h"
#include "engine/files/Xml.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <filesystem>

namespace quillmore {

// Ids use all 64 bits.
static uint64_t idOf(Xml message)
{
    // from_chars leaves id alone when the text has no number or one too large, so it stays 0,
    // which save_chat_data takes to mean that there is no id to compare.
    const auto text = message["msg_id"];
    uint64_t id = 0;
    std::from_chars(text.data(), text.data() + text.size(), id);
    return id;
}

ZR_LocalChatData::ZR_LocalChatData()
{
    // Once m_file is set, later messages of this kind are passed over, so the file is loaded a
    // single time.
    on(message::lord, [this](SerBuffer& reply) {
        const uint32_t role = reply.u32();
        if (reply.ok() && m_file.empty()) load_file(role);
    });
    notifications::observe(this, "event_save", [this](Object*) { flush_all_chat_msgs(); });
}

// What came before the lord was known stays, too.
void ZR_LocalChatData::load_file(uint32_t role)
{
    m_file = fmt::format("{}com_fenwire_wnb_quillmore_save_chat_{}_friend.bb", files::writablePath(), role);
    // The lists are emptied first, so that the file's messages take the front. The early ones then
    // go through save_chat_data, which keeps the limits and replaces a message of the same id
    // instead of doubling it.
    const auto early = std::exchange(m_lists, {});
    const auto file = XmlDocument::load(m_file);
    for (const Xml list : file.root()) {
        auto& messages = m_lists[uint32_t(list.number("id"))];
        messages.clear();
        for (const Xml message : list)
            messages.push_back({.id = idOf(message),
                                .userId = uint32_t(message.number("user_id")),
                                .userName = std::string(message["user_name"]),
                                .text = std::string(message["user_msg"]),
                                .isRead = message.number("is_read") == 1,
                                .type = int(message.number("msg_type"))});
    }
    std::error_code ignored;
    if (!file.root()) // it may be one wrong byte, and the words are nowhere else
        std::filesystem::rename(m_file, m_file + ".broken", ignored);
    else if (m_lists.empty())
        std::filesystem::remove(m_file, ignored);
    for (const auto& [key, messages] : early)
        for (const auto& message : messages) save_chat_data(key, message);
}

static std::string written(uint32_t key, const std::vector<ZR_ChatMsg>& messages)
{
    if (messages.empty()) return "";
    logInfo("save:id {}", key);
    std::string text = fmt::format("\t<Chat_id id=\"{}\">\n", key);
    for (const auto& message : messages)
        text += fmt::format("          <Chat_content msg_id=\"{}\" user_id=\"{}\" user_name=\"{}\" "
                            "user_msg=\"{}\" is_read=\"{:d}\" msg_type=\"{}\" />\n",
                            message.id, message.userId, escaped(message.userName), escaped(message.text),
                            message.isRead, message.type);
    return text + "\t</Chat_id>\n";
}

void ZR_LocalChatData::change(uint32_t key)
{
    // Without this the next flush would write the old text of the list again.
    m_written.erase(key);
    m_isChanged = true;
}

bool ZR_LocalChatData::flush_all_chat_msgs()
{
    if (m_file.empty()) return false;
    if (!m_isChanged) return true;
    std::string text = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<Chat_msgs>\n";
    for (const auto& [key, messages] : m_lists) {
        // The text is empty when change() has erased it or it was never made. A list without
        // messages yields an empty text, too, and so leaves no trace in the file.
        auto& list = m_written[key];
        if (list.empty()) list = written(key, messages);
        text += list;
    }
    text += "</Chat_msgs>\n";
    // A failed write leaves the mark set, so the next flush tries again.
    m_isChanged = !files::write(m_file, text, true);
    if (m_isChanged) logError("{} can't be written", m_file);
    return !m_isChanged;
}

const std::vector<ZR_ChatMsg>& ZR_LocalChatData::get_user_chat_data(uint32_t key) const
{
    static const std::vector<ZR_ChatMsg> none;
    const auto list = m_lists.find(key);
    return list == m_lists.end() ? none : list->second;
}

std::vector<ZR_ChatMsg> ZR_LocalChatData::get_unread_chat_data() const
{
    std::vector<ZR_ChatMsg> news;
    for (const auto& [key, messages] : m_lists) {
        if (key == gifts) continue;
        // A friend adds one entry at most, however many words are unread, while notices are all
        // taken, even those already read.
        const auto unread = std::ranges::find(messages, false, &ZR_ChatMsg::isRead);
        if (key == notices)
            news.insert(news.end(), messages.begin(), messages.end());
        else if (unread != messages.end())
            news.push_back(*unread);
    }
    return news;
}

int ZR_LocalChatData::get_unread_msg_number(uint32_t key) const
{
    return int(std::ranges::count(get_user_chat_data(key), false, &ZR_ChatMsg::isRead));
}

void ZR_LocalChatData::save_chat_data(uint32_t friendId, ZR_ChatMsg message)
{
    const bool isChat = message.type == ZR_ChatMsg::Chat;
    const size_t most = isChat ? 21 : 11;
    const uint32_t key = isChat ? friendId : message.type == ZR_ChatMsg::Energy ? gifts : notices;
    auto& messages = m_lists[key];
    change(key);
    // A known message is replaced where it stands and is not sorted again. Id 0 never counts as
    // known, so several messages may have it.
    const auto known = std::ranges::find(messages, message.id, &ZR_ChatMsg::id);
    if (message.id != 0 && known != messages.end()) {
        *known = std::move(message);
        return;
    }
    if (messages.size() >= most) messages.erase(messages.begin());
    // Behind times 0, 5 and 8, another 8 goes last, while a 6 goes between 5 and 8. Messages from
    // the file have time 0 and so stay in front of those with a time.
    const auto later = std::ranges::upper_bound(messages, message.time, {}, &ZR_ChatMsg::time);
    messages.insert(later, std::move(message));
}

void ZR_LocalChatData::setRead(uint32_t key, const Which& which)
{
    const auto list = m_lists.find(key);
    if (list == m_lists.end()) return;
    for (auto& message : list->second) {
        if (message.isRead || (which && !which(message))) continue;
        message.isRead = true;
        change(key);
    }
}

void ZR_LocalChatData::delete_chat_data(uint32_t key, const Which& which)
{
    const auto list = m_lists.find(key);
    if (list == m_lists.end()) return;
    const auto gone = std::erase_if(list->second, [&](auto& message) { return !which || which(message); });
    if (gone > 0) change(key);
}

void ZR_LocalChatData::dropStrangers(const std::function<bool(uint32_t)>& isFriend)
{
    const auto gone = std::erase_if(m_lists, [&](auto& list) {
        return list.first != notices && list.first != gifts && !isFriend(list.first);
    });
    // Texts of dropped lists may stay in m_written, but flush goes by m_lists and never writes
    // them.
    if (gone > 0) m_isChanged = true;
}

std::string ZR_LocalChatData::get_msg_short_show(std::string_view text, size_t letters)
{
    const std::string part = subUTF8(text, 0, letters);
    // Ten Chinese characters cut to 5 come back from subUTF8 without dots, so 4 of them and "…"
    // are shown.
    const bool isCutUnmarked = part.size() < text.size() && !part.ends_with("..."); // Chinese
    return isCutUnmarked ? encoded(characters(text).substr(0, letters - 1)) + "…" : part;
}

std::string subUTF8(std::string_view text, size_t start, size_t end)
{
    const auto letters = characters(text);
    if (start > end) return {};
    if (letters.size() < end) return std::string(text);
    auto part = encoded(letters.substr(start, end - start));
    // This compares bytes with a number of characters: five ASCII letters with end 5 get dots,
    // five Chinese ones take 15 bytes and get none.
    return part.size() <= end ? part + "..." : part;
}

}
