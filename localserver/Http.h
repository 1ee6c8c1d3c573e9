#pragma once

#include "localserver/Connection.h"

#include <functional>
#include <map>
#include <optional>

namespace localserver {

struct HttpRequest {
    std::string method, path;                  // "GET", "/select"
    std::map<std::string, std::string> fields; // of the query and of a form that was posted

    std::string field(const std::string& name) const;
    std::string inWords() const;
};

struct HttpReply {
    int code = 200;
    std::string body;
};

// Takes the first whole request away from `bytes`; nothing while it isn't all there. Throws the code to
// answer when it is malformed or too large.
std::optional<HttpRequest> takeRequest(std::string& bytes);

using HttpService = std::function<HttpReply(const HttpRequest&)>;

// One request and its reply.
class HttpConnection : public Connection
{
public:
    HttpConnection(Socket socket, const Clock& clock, HttpService service);

private:
    void received(std::string& bytes) override;
    void reply(const HttpReply& reply);

    const HttpService m_service;
};

}
