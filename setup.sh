# Sourced by ./play and ./test: installs what packages.txt lists and is missing, then configures and builds a preset.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")"

# What is built would belong to root, and so would the player's progress.
if [ -n "${SUDO_USER:-}" ] && [ ! -O . ]; then
  echo "Start $0 without sudo: it asks for sudo itself when something must be installed." >&2
  exit 1
fi

install_packages() {  # those of packages.txt, and further ones
  if ! command -v apt-get >/dev/null; then
    [ -d build ] || echo "There is no apt here, so nothing is installed. The build needs what Debian calls:" $(grep -v '^#' packages.txt)
    return
  fi
  local missing
  missing=$({ grep -v '^#' packages.txt; printf '%s\n' "$@"; } | while read -r package; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || echo "$package"
  done)
  [ -z "$missing" ] && return
  # Chinese signs for message boxes, and a frame for windows on GNOME. Most desktops have them, so they only come along
  # with others: nobody is asked for his password for these alone.
  missing+=" xfonts-base libdecor-0-plugin-1-cairo"
  echo "Installing:" $missing
  local as_root=""
  [ "$(id -u)" = 0 ] || as_root=sudo
  $as_root apt-get update -qq
  $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# Makes one line that counts up of the build's steps, and lets the compiler's messages through.
show_progress() {
  local line open="" step='^\[([0-9]+)/([0-9]+)\] (.*)'
  while IFS= read -r line; do
    if [[ $line =~ $step ]]; then
      local done=${BASH_REMATCH[1]} all=${BASH_REMATCH[2]}
      case ${BASH_REMATCH[3]} in Building* | Precompiling*) ;; *) continue ;; esac
      # A log file gets a line now and then, a terminal one that is written over.
      if [ -t 1 ]; then printf '\rBuilding: %s of %s' "$done" "$all"; open=yes
      elif ((done % 100 == 0)); then echo "Building: $done of $all"; fi
    elif [[ $line != "-- "* ]]; then
      [ -z "$open" ] || echo
      open=""
      # A program that can't be linked is reported with its whole command: 60,000 characters, which can fill CI's pipe.
      printf '%s\n' "${line:0:4000}"
    fi
  done
  [ -z "$open" ] || echo
}

build() {  # preset, targets…
  local preset=$1; shift
  # Warnings stop only CI: a newer compiler must not stop a player's build.
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" -DCMAKE_COMPILE_WARNING_AS_ERROR="${CI:-false}" >/dev/null
  # Ninja doesn't ask how much memory is free. A compiler takes about 0.6 GB, the largest 1.1.
  local jobs=${CMAKE_BUILD_PARALLEL_LEVEL:-$(awk -v cores="$(nproc)" '/^MemAvailable/ {
    fit = int(($2 - 500000) / 600000); if (fit < cores + 2) print (fit > 1 ? fit : 1) }' /proc/meminfo 2>/dev/null)}
  NINJA_STATUS="[%f/%t] " cmake --build "build/$preset" ${jobs:+-j "$jobs"} ${@:+--target "$@"} | show_progress
}
