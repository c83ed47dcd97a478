#!/bin/sh
here=$(dirname "$0")

# The system marks downloaded files, and refuses to run the program and its libraries until the mark is removed.
xattr -dr com.apple.quarantine "$here" 2>/dev/null
exec "$here/program/Zeph.Game" "$@"
