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
    echo "These packages are missing and will be installed through sudo: $missing"
  else
    fail "There is no sudo. Please install as root: apt-get install $missing"
  fi
  $as_root apt-get update -qq || fail "The list of packages can't be read."
  $as_root DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing ||
    fail "The packages can't be installed."
}

# build PRESET TARGET...
build() {
  preset=$1
  shift
  if ! [ -f "build/$preset/build.ninja" ]; then
    cmake --preset "$preset" >"/tmp/configure.$$" 2>&1 || { cat "/tmp/configure.$$"; rm "/tmp/configure.$$"; exit 1; }
    rm "/tmp/configure.$$"
  fi
  quiet=
  [ -t 1 ] || quiet=--quiet
  cmake --build "build/$preset" --target "$@" -- $quiet || exit 1
}
