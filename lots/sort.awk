# Sorts source files into lots that compile as one file each, and writes these into `folder`, from where `project` leads
# to the project's. Headers come first, by the names under which others include them.
#
# A name that is local to one file must mean nothing in another of its lot: neither a word there nor a type in what that
# one includes.

function sort_in(    lot, name, fits) {
    if (file == "" || alone) return
    for (name in included) learn_types(name)
    for (lot = lots; lot > 0 && lot > lots - 40; --lot) {
        if (is_full[lot] || size[lot] + bytes > 45000) continue
        fits = 1
        for (name in locals) if ((lot, name) in words_of) { fits = 0; break }
        if (fits) for (name in words) if ((lot, name) in locals_of) { fits = 0; break }
        if (fits) break
    }
    if (!fits) lot = ++lots
    for (name in locals) locals_of[lot, name]
    for (name in words) words_of[lot, name]
    text[lot] = text[lot] "#include \"" project substr(file, 3) "\"\n"
    size[lot] += bytes
    ++count[lot]
    is_full[lot] = opens_namespace  # to all that would follow
}

function learn_types(header,    list, i, n) {
    if (header in known) return
    known[header]
    n = split(types[header], list, " ")
    for (i = 1; i <= n; ++i) words[list[i]]
    n = split(includes[header], list, " ")
    for (i = 1; i <= n; ++i) learn_types(list[i])
}

# Notes the names that an unindented statement makes.
function declare(statement,    kind, rest, name) {
    gsub(/\[\[[a-z_]*\]\]/, "", statement)
    while (gsub(/<[^<>]*>/, "", statement));
    if (statement ~ /^using (namespace|enum) /) opens_namespace = 1
    if (statement ~ /^using (namespace|enum) |^namespace|^extern/) return
    if (match(statement, /^(struct|class|union|enum class|enum) +[A-Za-z_0-9]+/) ||
        match(statement, /^using +[A-Za-z_0-9]+ *=/) || match(statement, /^using .*;/)) {
        name = substr(statement, 1, RLENGTH)
        sub(/ *[=;]$/, "", name); sub(/.*[^A-Za-z_0-9]/, "", name)
        locals[name]
        return
    }
    if (!match(statement, /[({=;,[]/)) return
    kind = substr(statement, RSTART, 1)
    rest = substr(statement, RSTART)
    name = substr(statement, 1, RSTART - 1)
    sub(/ +$/, "", name)
    if (name !~ /[ &*][A-Za-z_0-9]+$/) return  # a member's body, or a macro
    sub(/.*[ &*]/, "", name)
    locals[name]
    while (kind != "(" && match(rest, /, *[A-Za-z_0-9]+ *[={;,[]/)) {
        name = substr(rest, RSTART, RLENGTH - 1); gsub(/[ ,]/, "", name)
        locals[name]
        rest = substr(rest, RSTART + RLENGTH - 1)
    }
}

FILENAME ~ /\.h$/ {
    if (/^#include "/) includes[FILENAME] = includes[FILENAME] " " substr($2, 2, length($2) - 2)
    if (match($0, /^ *(class|struct|enum class|enum|union|namespace|using) +[A-Za-z_0-9]+/)) {
        name = substr($0, 1, RLENGTH); sub(/.* /, "", name)
        types[FILENAME] = types[FILENAME] " " name
    }
    next
}
FNR == 1 {
    sort_in()
    file = FILENAME
    split("", locals); split("", words); split("", included); split("", known)
    bytes = alone = opens_namespace = 0
    statement = ""
}
{ bytes += length($0) }
/^#include "/ { included[substr($2, 2, length($2) - 2)] }
/^#define|^#include <stb\// { alone = 1 }  # macros stay
/^#/ { next }
{
    line = $0
    gsub(/\\"/, "", line); gsub(/"[^"]*"/, "\"\"", line); sub(/\/\/.*/, "", line)
    n = split(line, parts, /[^A-Za-z_0-9]+/)
    for (i = 1; i <= n; ++i) if (parts[i] ~ /^[A-Za-z_]/) words[parts[i]]
}
line ~ /^[A-Za-z_[]/ { statement = line }
line !~ /^[A-Za-z_[]/ && statement != "" { statement = statement " " line }
statement ~ /[;{] *$/ { declare(statement); statement = "" }
END {
    sort_in()
    for (lot = 1; lot <= lots; ++lot) {
        if (count[lot] == 1) continue
        # The compiler takes for a header whatever is included.
        print "#pragma GCC diagnostic ignored \"-Wsubobject-linkage\"" > (folder "/" lot ".cpp")
        printf "%s", text[lot] > (folder "/" lot ".cpp")
    }
}
