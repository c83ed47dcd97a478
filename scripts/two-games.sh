#!/usr/bin/env bash
# Two real games join ./serve, meet in one short battle, and must see the same result.
# `scripts/two-games.sh FOLDER SECONDS` needs a screen and the build of ./test. It gives up after SECONDS; the logs stay in FOLDER.
set -euo pipefail
. "$(dirname "$0")/common.sh"

folder=$1
patience=$2

# A game uses the content next to its folder, so this copy can have shorter battles.
mkdir -p "$folder"
cp -r content "$folder"
cp -r artifacts/bin/Game/release "$folder/game"
sed -i 's/"gameTime": .*/"gameTime": 60/' "$folder/content/Config/MatchRules.json"

trap 'kill $(jobs -p) 2>/dev/null || true' EXIT

start() {
  rm -rf "${folder:?}/$1" && mkdir "$folder/$1"
  echo '{"accepted_GDPR": "2"}' >"$folder/$1/preferences.json"
  # A game must reach its server past any proxy, here one that does not respond.
  http_proxy=http://127.0.0.1:9 no_proxy='' \
    "$folder/game/Zeph.Game" --server 127.0.0.1:$port --battle --autopilot --data "$folder/$1" --size 480x270 --quality 0 \
    >"$folder/$1.txt" 2>&1 &
}

# Prints "MATCH RESULT" of a player's battle, once the game has recorded it.
result_of() {
  sed -n 's/.*"level_finish".*"match_id":"\([^"]*\)".*"result":"\([^"]*\)".*/\1 \2/p' "$folder/$1/analytics.jsonl" 2>/dev/null || true
}

fail() { tail -n 30 "$folder"/*.txt; echo "$1"; exit 1; }

# Other checks run servers too, and may have taken the port.
rm -f "$folder/servers.txt"
until grep -qs '^The servers are running' "$folder/servers.txt"; do
  [ $SECONDS -lt $patience ] || fail "The servers did not start."
  if [ -z "${servers:-}" ] || ! kill -0 $servers 2>/dev/null; then
    port=$((10000 + RANDOM % 15000))
    "$(program Servers)" --port $port --data "$folder/servers" --gather 15 >"$folder/servers.txt" 2>&1 & servers=$!
  fi
  sleep 0.2
done

# On a busy machine one game may start so late that the other has begun without it or given up. Then both start again.
while :; do
  [ -z "${one:-}" ] || { kill $one $other && wait $one $other || true; }
  start first; one=$!
  start second; other=$!
  until first=$(result_of first) second=$(result_of second) && [ -n "$first" ] && [ -n "$second" ]; do
    kill -0 $one && kill -0 $other && kill -0 $servers || fail "A game or the servers ended unexpectedly."
    [ $SECONDS -lt $patience ] || fail "The two games did not finish a battle together."
    ! grep -q '^error: game load failed on task RunMatchmakerRequest' "$folder"/*.txt || continue 2
    sleep 1
  done
  echo "first: $first, second: $second"
  ! grep -hE '^error:' "$folder"/*.txt || exit 1
  [ "${first% *}" != "${second% *}" ] || break
done

case "${first#* } ${second#* }" in
  "Draw Draw" | "Win Defeat" | "Defeat Win") echo "1 passed, 0 failed" ;;
  *) fail "The two games disagree about the result." ;;
esac
