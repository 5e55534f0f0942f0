// While one exists no file can grow beyond `room` bytes, as on a full disk. Unlike missing rights it also
// stops the root user.
#pragma once

#include <sys/resource.h>

#include <csignal>

class FullDisk {
 public:
  explicit FullDisk(rlim_t room = 0) {
    std::signal(SIGXFSZ, SIG_IGN);  // so that writing fails, and the program goes on
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit little{room, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &little);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
  FullDisk(const FullDisk&) = delete;

 private:
  rlimit before;
};
