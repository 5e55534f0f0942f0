# For ./play and ./check: installs missing packages and builds. They stand in the repository's root.

# Ends with one line to standard error.
fail() {
  echo "$1" >&2
  exit "${2:-1}"
}

install_missing() {
  wanted=$(cat tools/packages.txt)
  have=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p')
  missing=$(echo "$wanted" | grep -vxF "$have" | tr '\n' ' ')
  [ -n "$missing" ] || return 0

  system=$(. /etc/os-release 2>/dev/null && echo "$ID $VERSION_ID")
  [ "$system" = "debian 12" ] || fail "This is not Debian 12. Please install what these packages of it hold: $missing"
  if [ "$(id -u)" = 0 ]; then
    as_root=env
  elif command -v sudo >/dev/null; then
    as_root="sudo env"
  else
    fail "There is no sudo. Please install as root: apt-get install $missing"
  fi
  log=$(mktemp)
  echo "Installing missing packages, which takes some minutes: $missing"
  { $as_root apt-get update -qq &&
    $as_root DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing; } >"$log" 2>&1 ||
    fail "$(tail -n 5 "$log")
The packages can't be installed; all that apt-get said is in $log."
  rm "$log"
}

# build PRESET TARGET...   JOBS limits how many compilers run at once. Several builds here take turns.
build() {
  preset=$1
  shift
  quiet=
  [ -t 1 ] || quiet=--quiet
  (
    flock -n 9 || { echo "Waiting for another build here." >&2 && flock 9; }
    # The owner is asked for first: a file that goes away meanwhile is not writable either.
    [ -z "$(find build ! -user "$(id -u)" ! -writable -print -quit 2>/dev/null)" ] ||
      fail "build/ belongs to somebody else, who has built here. To make all of it yours: sudo chown -R $(id -un) '$PWD'"
    configure "$preset"
    cmake --build "build/$preset" -j "${JOBS:-$(nproc)}" --target "$@" -- $quiet
  ) 9<. || exit 1
}

# Makes the build folder, anew if another compiler has filled it.
configure() {
  grep -qs 'clang++-19' "build/$1/CMakeFiles/rules.ninja" && return
  rm -rf "build/$1"
  said=$(cmake --preset "$1" 2>&1) || fail "$said"
}
