/*
 * Asks the server for its notices and keeps the pages of the first one for windows to show.
 */
#include "player/data/ZR_PublicNoticeData.h"

#include "player/data/Messages.h"

std::string ZR_NoticeSubData::pictureFile() const
{
    return picture.ends_with(".png") ? picture : picture + ".png";
}

ZR_PublicNoticeData::ZR_PublicNoticeData() { on(message::notice, &ZR_PublicNoticeData::sc_message_notice); }

void ZR_PublicNoticeData::cs_message_notice() { Request(message::notice).u32(0).send(); }

// The server may send several notices. The first is the current one.
void ZR_PublicNoticeData::sc_message_notice(SerBuffer& reply)
{
    // Emptied first, so that an answer without notices leaves no old pages. Notices after the
    // first stay unread in the buffer.
    pages.clear();
    // These numbers are dropped, but must be read to reach the count of notices.
    reply.each(reply.u16(), [](SerBuffer& reply) { reply.u32(); });
    if (reply.u16() == 0) return;
    reply.u32(); // its number
    pages = reply.list(reply.u16(), [](SerBuffer& reply) {
        ZR_NoticeSubData page;
        page.title = reply.text();
        page.picture = reply.text();
        page.text = reply.text();
        return page;
    });
}
