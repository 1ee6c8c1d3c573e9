#include "localserver/Files.h"

#include <fcntl.h>
#include <fstream>
#include <unistd.h>

namespace localserver {

std::string readFile(const std::filesystem::path& file)
{
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

bool replaceFile(const std::filesystem::path& file, const std::string& text)
{
    const std::string beside = file.string() + ".new";
    close(open(beside.c_str(), O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR)); // for its owner alone
    std::ofstream out(beside, std::ios::binary);
    out << text;
    out.close();
    std::error_code failure;
    if (out) std::filesystem::rename(beside, file, failure);
    if (out && !failure) return true;
    std::filesystem::remove(beside, failure);
    return false;
}

}
