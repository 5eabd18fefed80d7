# Sourced by ./play and ./test: installs what packages.txt lists and is missing, then configures and builds a preset.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")"

install_packages() {
  local missing
  missing=$(grep -v '^#' packages.txt | while read -r package; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || echo "$package"
  done)
  [ -z "$missing" ] && return
  echo "Installing:" $missing
  local as_root=""
  [ "$(id -u)" = 0 ] || as_root=sudo
  $as_root apt-get update -qq
  DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

build() {  # preset, targets…
  local preset=$1; shift
  # Warnings stop only CI: a newer compiler must not stop a player's build.
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" -DCMAKE_COMPILE_WARNING_AS_ERROR="${CI:-false}" >/dev/null
  cmake --build "build/$preset" ${@:+--target "$@"} -- --quiet
}
