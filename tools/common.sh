# What ./play, ./check and ./bench share: install what is missing, configure, build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
export BUILD=${BUILD:-$PWD/build}
mkdir -p "$BUILD"
BUILD=$(cd "$BUILD" && pwd)
export CXX=g++  # others lack its backtrace.h
# Clones in different folders share what ccache holds.
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1

install_packages() {
  local missing
  missing=$(comm -23 <(sort tools/packages.txt) \
    <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' 2>/dev/null | sed -n 's/^ii *//p' | sort -u) | xargs)
  [ -n "$missing" ] || return 0
  if ! command -v apt-get >/dev/null; then
    echo "If the build fails, install these Debian packages, or what your system calls them: $missing" >&2
    return 0
  fi
  echo "Installing: $missing"
  local root=
  [ "$(id -u)" = 0 ] || root=sudo
  # Asks nothing. While the system updates itself, the lists stay as they are and the installation waits.
  { $root apt-get update -qq
    $root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq -o DPkg::Lock::Timeout=600 $missing
  } >"$BUILD/install.log" 2>&1 ||
    { tail -n 20 "$BUILD/install.log" >&2; exit 1; }
}

# Copies the build's output to a log; on a terminal it also keeps one line of progress up to date.
log_build() {
  if [ -t 1 ]; then
    tee "$2" | sed -unE "s|^(\[[0-9]+/[0-9]+\]).*|Building ($1) \1|p" |
      while read -r line; do printf '\r%s\033[K' "$line"; done
    echo
  else
    echo "Building ($1)"
    cat >"$2"
  fi
}

# build PRESET TARGET...: prints the compiler's warnings, and all that it says when something fails.
build() {
  local preset=$1 folder="$BUILD/$1" launcher= cache
  shift
  cache=$(ccache -k cache_dir 2>/dev/null) && mkdir -p "$cache" 2>/dev/null && [ -w "$cache" ] && launcher=ccache
  mkdir -p "$folder"
  if [ ! -f "$folder/build.ninja" ] || [ CMakePresets.json -nt "$folder/configure.log" ]; then
    cmake --preset "$preset" -B "$folder" -DCMAKE_CXX_COMPILER_LAUNCHER=$launcher >"$folder/configure.log" 2>&1 ||
      { cat "$folder/configure.log" >&2; exit 1; }
  fi
  cmake --build "$folder" ${JOBS:+-j "$JOBS"} --target "$@" -- -k 0 2>&1 | log_build "$preset" "$folder/build.log" ||
    { grep -vE '^\[[0-9]+/[0-9]+\]' "$folder/build.log" | head -n 200 >&2; exit 1; }
  grep -A 3 ' warning: ' "$folder/build.log" >&2 || true
}
