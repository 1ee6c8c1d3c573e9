#pragma once

#include "core/Store.h"

// The gift for a good word in the store, once in a lord's life. The device remembers how far he has come with it.
class ReviewGift : public Store<ReviewGift>
{
public:
    ReviewGift();

    bool isOpen = false;
    int drawn = 0; // 1 the gift waits, 2 it is gone

    void cs_gift_comment_info();
    void cs_gift_comment_draw();

private:
    void sc_gift_comment_info(SerBuffer& reply);
    void setDrawn(int state);
};
