#pragma once

#include "core/Store.h"

// One page of the server's current notice.
struct ZR_NoticeSubData {
    std::string title, picture, text;

    std::string pictureFile() const; // the server may leave out ".png"
};

// What the server tells everybody, between loading and the game.
class ZR_PublicNoticeData : public Store<ZR_PublicNoticeData>
{
public:
    ZR_PublicNoticeData();

    std::vector<ZR_NoticeSubData> pages;

    void cs_message_notice();

private:
    void sc_message_notice(SerBuffer& reply);
};
