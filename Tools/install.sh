#!/usr/bin/env bash
# Installs what the project needs from Debian and npm; quick when all of it is there.
set -euo pipefail
cd "$(dirname "$0")/.."

packages=(
  clang-19 libclang-rt-19-dev lld-19 clang-format-19 llvm-19 cmake ninja-build ccache pkg-config git
  libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev libgl1-mesa-dri libegl1
  libboost1.81-dev libboost-json1.81-dev libcurl4-openssl-dev libssl-dev openssl libpugixml-dev libicu-dev zlib1g-dev
  libgtest-dev libgmock-dev libbenchmark-dev
  librsvg2-bin libjpeg-turbo-progs fonts-quicksand fonts-lato fonts-noto-core fonts-wqy-microhei
  fonts-noto-color-emoji
)
missing=()
for package in "${packages[@]}"; do
  dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q '^install ok' || missing+=("$package")
done
command -v node >/dev/null || missing+=(nodejs)
command -v npm >/dev/null || missing+=(npm)
if ((${#missing[@]})); then
  root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  echo "Installing: ${missing[*]}"
  "${root[@]}" apt-get update -qq
  DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}"
fi

for folder in Tools Tools/PracticeServer; do
  [ -f "$folder/package-lock.json" ] || continue
  cmp -s "$folder/package-lock.json" "$folder/node_modules/.installed-lock" && continue
  (cd "$folder" && npm ci --loglevel=error && cp package-lock.json node_modules/.installed-lock)
done
