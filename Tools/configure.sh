#!/usr/bin/env bash
# Prepares a build folder, unless it is ready for this compiler: Tools/configure.sh build/test -DDRAVIK_TESTS=ON
set -euo pipefail
cd "$(dirname "$0")/.."
folder=$1 compiler=clang++-19
[ -f "$folder/build.ninja" ] && grep -q "^CMAKE_CXX_COMPILER:.*$compiler$" "$folder/CMakeCache.txt" && exit
rm -rf "$folder/CMakeCache.txt" "$folder/CMakeFiles"
cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER="$compiler" "${@:2}" >/dev/null
