#!/usr/bin/env bash
# Echoes a second of this client and of the official one, by turns against the same server:
#   Bench/socket_echo.sh [<path of dravik_bench>]
set -euo pipefail
cd "$(dirname "$0")/.."
bench=${1:-build/bench/dravik_bench}

coproc SERVER { exec node Bench/socket_echo.mjs server; }
read -r SOCKET_ECHO_URL <&"${SERVER[0]}"
export SOCKET_ECHO_URL

ours=() official=()
for _ in 1 2 3; do
  ours+=("$("$bench" --benchmark_filter='^SocketEcho' --benchmark_min_time=2 --benchmark_format=json 2>/dev/null |
    node -p 'Math.round(JSON.parse(fs.readFileSync(0)).benchmarks[0].items_per_second)')")
  official+=("$(node Bench/socket_echo.mjs client "$SOCKET_ECHO_URL")")
done
kill "$SERVER_PID"

median() { printf '%s\n' "$@" | sort -n | sed -n 2p; }
a=$(median "${ours[@]}") b=$(median "${official[@]}")
echo "socket echo: $a messages/s, official client $b messages/s, ratio $(node -p "($a / $b).toFixed(2)")"
