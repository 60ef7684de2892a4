#include "platform/web/echo.h"

#include <netdb.h>
#include <netinet/ip_icmp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <bit>
#include <cstring>
#include <numeric>
#include <optional>

#include "platform/async/main_loop.h"
#include "platform/core/guid.h"

namespace platform {

namespace {

struct EchoPacket {
  icmphdr Header{};
  Guid Mark = Guid::New();  // returned with the answer, so that answers for other programs can be recognised
};

std::uint16_t ChecksumOf(const EchoPacket& packet) {
  const auto words = std::bit_cast<std::array<std::uint16_t, sizeof packet / 2>>(packet);
  std::uint32_t sum = std::accumulate(words.begin(), words.end(), 0u);
  while (sum > 0xFFFF) sum = (sum & 0xFFFF) + (sum >> 16);
  return static_cast<std::uint16_t>(~sum);
}

class EchoSocket {
 public:
  // On phones, all programs may use the first kind. Other systems may only allow the second one, for programs with
  // special rights.
  EchoSocket() : _socket(Open(SOCK_DGRAM)) {
    if (_socket < 0) _socket = Open(SOCK_RAW);
  }
  EchoSocket(const EchoSocket&) = delete;
  ~EchoSocket() {
    if (_socket >= 0) close(_socket);
  }

  bool Ask(const sockaddr& address) {
    _question.Header.type = ICMP_ECHO;
    _question.Header.checksum = ChecksumOf(_question);
    return sendto(_socket, &_question, sizeof _question, 0, &address, sizeof address) > 0;
  }

  bool HasAnswer() const {
    char bytes[256];
    for (ssize_t size = 0; (size = recv(_socket, bytes, sizeof bytes, 0)) >= 0;) {
      EchoPacket answer;
      if (static_cast<std::size_t>(size) < sizeof answer) continue;
      // For a raw socket, the IP header comes before it.
      std::memcpy(&answer, bytes + size - sizeof answer, sizeof answer);
      if (answer.Header.type == ICMP_ECHOREPLY && answer.Mark == _question.Mark) return true;
    }
    return false;
  }

 private:
  static int Open(int kind) { return socket(AF_INET, kind | SOCK_NONBLOCK | SOCK_CLOEXEC, IPPROTO_ICMP); }

  int _socket;
  EchoPacket _question;
};

std::optional<sockaddr> FindHost(const std::string& host, int flags) {
  addrinfo wanted{};
  wanted.ai_family = AF_INET;
  wanted.ai_flags = flags;
  addrinfo* found = nullptr;
  if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return std::nullopt;
  const sockaddr address = *found->ai_addr;
  freeaddrinfo(found);
  return address;
}

}  // namespace

Task<bool> SendEcho(MainLoop& loop, std::string host, CancellationToken token) {
  std::optional<sockaddr> address = FindHost(host, AI_NUMERICHOST);
  if (!address && !host.empty()) address = co_await loop.RunOnWorker([host] { return FindHost(host, 0); });
  token.ThrowIfCancelled();

  EchoSocket socket;
  if (!address || !socket.Ask(*address)) co_return false;
  while (!socket.HasAnswer()) co_await loop.Delay(std::chrono::milliseconds(10), token);
  co_return true;
}

}  // namespace platform
