#!/bin/sh
here=$(dirname "$0")

# The system marks what was downloaded, and refuses the program and each of its libraries until the mark is gone.
xattr -dr com.apple.quarantine "$here" 2>/dev/null
exec "$here/program/Zeph.Game" "$@"
