#!/usr/bin/env bash
# Formats all sources; with --check it only tells which ones it would change.
set -euo pipefail
cd "$(dirname "$0")/.."
Tools/install.sh
[ "${1:-}" = --check ] && how=(--dry-run --Werror) || how=(-i)
git ls-files -z --cached --others --exclude-standard '*.cpp' '*.h' | xargs -0 -n 40 -P "$(nproc)" clang-format-19 "${how[@]}"
