#pragma once

#include "core/net/Listener.h"
#include "player/data/Broadcast.h"

#include "engine/nodes/View.h"

#include <deque>

// The strip on the lower edge of the lord's header, on which the server's news pass by, one after the other. In between
// it is gone.
class ZR_LayerWarningHeader : public View, public Listener<ZR_LayerWarningHeader>
{
public:
    ZR_LayerWarningHeader();
    void standBelowHeader(bool hasHeader);

private:
    void hear(const Broadcast& news);
    void showNext();

    Ref<Label> headerInfo; // what plain text looks like
    Ref<Node> m_pNode;
    std::deque<Broadcast> m_news; // the first one is passing by
};
