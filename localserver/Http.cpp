/*
 * Takes one HTTP request out of the bytes that have come so far, hands it to a service and closes
 * after the reply. While the head or the body is incomplete, nothing is taken and the next bytes
 * start the reading over. A request that is turned down is thrown as its status code from wherever
 * that is noticed, and ends as a reply with an empty body.
 */
#include "localserver/Http.h"

#include <algorithm>
#include <charconv>

namespace localserver {
namespace {

constexpr size_t largestHead = 1 << 14;
constexpr size_t largestBody = 1 << 16;
constexpr std::string_view ownNames[] = {"127.0.0.1", "localhost"};

// Takes what stands before `end` away from the text, and `end` too.
std::string_view takeUntil(std::string_view& text, std::string_view end)
{
    // Without an end the whole text is taken and nothing is left: "a=1&b=2" gives "a=1", then
    // "b=2".
    const size_t at = std::min(text.find(end), text.size());
    const std::string_view taken = text.substr(0, at);
    text.remove_prefix(std::min(at + end.size(), text.size()));
    return taken;
}

std::string decoded(std::string_view text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        int letter = 0;
        const char* digits = text.data() + i + 1;
        // Parsing stops at the first letter that is no hex digit, so its end tells whether both
        // were read. "%41" becomes "A"; "%4G", or a "%4" at the very end, stays as it stands.
        const bool isCode = text[i] == '%' && i + 2 < text.size() &&
                            std::from_chars(digits, digits + 2, letter, 16).ptr == digits + 2;
        plain += isCode ? char(letter) : text[i] == '+' ? ' ' : text[i];
        if (isCode) i += 2;
    }
    return plain;
}

void readFields(std::string_view form, HttpRequest& request)
{
    while (!form.empty()) {
        std::string_view value = takeUntil(form, "&");
        const std::string_view name = takeUntil(value, "=");
        // Decoded only after the split, so that a coded "&" or "=" stays part of the value. Of two
        // fields with one name the later counts.
        request.fields[decoded(name)] = decoded(value);
    }
}

// A browser may be told to ask by a page from elsewhere, also under a name that has been pointed to this machine.
bool isFromAPage(std::string_view name, std::string_view value)
{
    // The port doesn't matter: "localhost:8080" is compared as "localhost".
    if (name == "host") return !std::ranges::count(ownNames, value.substr(0, value.find(':')));
    return name == "origin" || (name == "sec-fetch-site" && value != "none"); // none: the player has typed it
}

// Looks through the head, and tells how long the body is.
size_t bodySize(std::string_view head)
{
    size_t size = 0;
    while (!head.empty()) {
        std::string_view value = takeUntil(head, "\r\n");
        std::string name(takeUntil(value, ":"));
        // Names in the head may be written in either case; the values stay as they are.
        std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
        value.remove_prefix(std::min(value.find_first_not_of(' '), value.size()));
        if (isFromAPage(name, value)) throw 403;
        // The body's end is found by content-length alone.
        if (name == "transfer-encoding") throw 501;
        if (name != "content-length") continue;
        if (std::from_chars(value.data(), value.data() + value.size(), size).ec != std::errc()) throw 400;
        if (size > largestBody) throw 413;
    }
    return size;
}

}

std::string HttpRequest::field(const std::string& name) const
{
    const auto found = fields.find(name);
    return found == fields.end() ? "" : found->second;
}

std::string HttpRequest::inWords() const
{
    std::string words = method + ' ' + path;
    for (auto& [name, value] : fields) words += ' ' + name + '=' + value;
    return words;
}

std::optional<HttpRequest> takeRequest(std::string& bytes)
{
    const size_t headSize = bytes.find("\r\n\r\n");
    // While no end is found, all bytes so far count as head, so one that never ends is refused
    // once it passes 16384.
    if (std::min(headSize, bytes.size()) > largestHead) throw 431;
    if (headSize == bytes.npos) return {};

    std::string_view head = std::string_view(bytes).substr(0, headSize);
    std::string_view line = takeUntil(head, "\r\n");
    // The 4 is the blank line between: a head of 100 bytes and a body of 20 make 124.
    const size_t size = headSize + 4 + bodySize(head);
    if (bytes.size() < size) return {};

    HttpRequest request;
    request.method = takeUntil(line, " ");
    std::string_view target = takeUntil(line, " ");
    request.path = decoded(takeUntil(target, "?"));
    // Path and target have been taken off the line by now, and the version is what remains.
    if (!line.starts_with("HTTP/1.") || !request.path.starts_with('/')) throw 400;
    if (request.method != "GET" && request.method != "POST") throw 405;
    readFields(target, request);
    // After the query, so a posted field replaces one of the same name there.
    readFields(std::string_view(bytes).substr(headSize + 4, size - headSize - 4), request);
    // Comes last, as the views above point into these bytes.
    bytes.erase(0, size);
    return request;
}

HttpConnection::HttpConnection(Socket socket, const Clock& clock, HttpService service)
    : Connection(std::move(socket), clock), m_service(std::move(service))
{}

void HttpConnection::received(std::string& bytes)
{
    try {
        if (const auto request = takeRequest(bytes)) reply(m_service(*request));
    } catch (int code) {
        reply({code, ""});
    }
}

void HttpConnection::reply(const HttpReply& reply)
{
    send("HTTP/1.1 " + std::to_string(reply.code) + (reply.code == 200 ? " OK" : " Failed") +
         "\r\nConnection: close\r\nContent-Length: " + std::to_string(reply.body.size()) + "\r\n\r\n" +
         reply.body);
    close();
}

}
