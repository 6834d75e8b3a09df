# Writes calls.md. Reads unserved-calls.md, the list of calls, then the sources with the handlers and their lines.

function family(call,    part) {
    split(call, part, "_")
    return part[1] == "Asset" && part[3] != "" ? part[1] "_" part[2] : part[1]
}

FILENAME ~ /unserved-calls/ {
    for (i = /^\| `/ && split($0, cell, "|") ? split(cell[4], run, ",") : 0; i > 0; i--) {
        last = split(run[i], ends, "-")
        for (n = ends[1] + 0; n <= ends[last] + 0; n++)
            unserved[n] = 1
    }
    next
}
FILENAME ~ /MethodSigCS/ {
    if ($2 == "=" && $1 != "Count" && $1 != "Unknow") {
        name[$3 + 0] = $1
        count++
    }
    next
}
/^ *\/\/\/ [^<]/ { line = substr($0, index($0, "///") + 4); named = 0; next }
line != "" && match($0, /Serves\(MethodSigCS\.[A-Za-z0-9_]+/) { described[substr($0, RSTART + 19, RLENGTH - 19)] = line; named = 1; next }
line != "" && !named && match($0, /void [A-Za-z0-9_]+\(MemoryStore/) { described[substr($0, RSTART + 5, RLENGTH - 17)] = line }
{ line = "" }

END {
    print "# The script's calls\n"
    print "Written by `docs/update-lists` from the line above each handler. [script-library.md](script-library.md#values) tells how the values and records lie in a message."
    for (n = 0; n < count; n++) {
        if (n in unserved)
            continue
        group = family(name[n])
        if (!(group in listed))
            listed[order[groups++] = group] = 1
        if (name[n] in described) {
            split(described[name[n]], side, " -> ")
            rows[group] = rows[group] sprintf("| %d | `%s` | %s | %s |\n", n, name[n], side[1] == "nothing" ? "" : side[1], side[2])
        } else
            engine[group] = engine[group] sprintf("%s%d `%s`", engine[group] == "" ? "" : ", ", n, name[n])
    }
    for (i = 0; i < groups; i++) {
        print "\n## " (group = order[i])
        if (group in rows)
            printf "\n| number | call | arguments | answer |\n|---|---|---|---|\n%s", rows[group]
        if (group in engine)
            print "\nServed by the engine, with the arguments of [its tables](script-library.md#served-by-the-engine): " engine[group] "."
    }
}
