# Prints the switches that the given source files list, since that works before anything is built.
BEGIN { print "Switches:" }
/""";/ { on = 0 }
on && /^ *--/ { margin = match($0, /-/) - 3 }
on && !/^ *[{]/ { print substr($0, margin + 1) }
/ Usage = \$?"""/ { on = 1 }
