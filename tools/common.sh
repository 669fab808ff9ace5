# What ./play, ./check and ./bench share: install what is missing, configure, build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export BUILD=${BUILD:-$PWD/build}
mkdir -p "$BUILD"
BUILD=$(cd "$BUILD" && pwd)
# Clones in different folders share what ccache holds.
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1

install_packages() {
  local missing
  missing=$(comm -23 <(sort tools/packages.txt) \
    <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' 2>/dev/null | sed -n 's/^ii *//p' | sort -u) | xargs)
  [ -n "$missing" ] || return 0
  if ! command -v apt-get >/dev/null; then
    echo "These Debian packages, or what your system calls them, are needed: $missing" >&2
    exit 1
  fi
  echo "Installing: $missing"
  local root=
  [ "$(id -u)" = 0 ] || root=sudo
  { $root apt-get update -qq && DEBIAN_FRONTEND=noninteractive $root apt-get install -y -qq $missing; } >"$BUILD/install.log" 2>&1 ||
    { tail -n 20 "$BUILD/install.log" >&2; exit 1; }
}

# build PRESET TARGET...: prints compiler messages only when something fails.
build() {
  local preset=$1 folder="$BUILD/$1" launcher=
  shift
  command -v ccache >/dev/null && launcher=ccache
  mkdir -p "$folder"
  if [ ! -f "$folder/build.ninja" ]; then
    cmake --preset "$preset" -B "$folder" -DCMAKE_CXX_COMPILER_LAUNCHER=$launcher >"$folder/configure.log" 2>&1 ||
      { cat "$folder/configure.log" >&2; exit 1; }
  fi
  echo "Building ($preset)"
  cmake --build "$folder" ${JOBS:+-j "$JOBS"} --target "$@" >"$folder/build.log" 2>&1 ||
    { grep -vE '^\[[0-9]+/[0-9]+\]' "$folder/build.log" | head -n 200 >&2; exit 1; }
}
