# Sorts source files into lots that compile as one file each, and writes these into `folder`, from where `project` leads
# to the project's. Headers come first, by the names under which others include them.
#
# A name that is local to one file must mean nothing in another of its lot, unless both take it from the same place:
# neither be a word there, in the same namespace, nor stand in what that one includes. Names are kept with the namespace
# that has them, as in "guilds::kept" and "::kept".

function sort_in(    lot, name, space, fits) {
    if (file == "" || alone) return
    for (name in included) learn_from(name)
    for (name in words) for (space in spaces) uses[space "::" name]
    for (name in locals) uses[name]
    for (lot = lots; lot > 0 && lot > lots - 40; --lot) {
        if (is_full[lot] || size[lot] + bytes > 45000) continue
        fits = 1
        for (name in locals) if ((lot, name) in uses_of && !are_same(lot, name)) { fits = 0; break }
        if (fits) for (name in uses) if ((lot, name) in locals_of && !are_same(lot, name)) { fits = 0; break }
        if (fits) break
    }
    if (!fits) lot = ++lots
    for (name in locals) locals_of[lot, name] = locals[name]
    for (name in uses) uses_of[lot, name]
    text[lot] = text[lot] "#include \"" project substr(file, 3) "\"\n"
    size[lot] += bytes
    ++count[lot]
    is_full[lot] = opens_unknown  # to all that would follow
}

# Whether the lot and the file take a name from the same place.
function are_same(lot, name) {
    return name in locals && locals[name] != "" && locals_of[lot, name] == locals[name]
}

function learn_from(header,    list, i, n) {
    if (header in known) return
    known[header]
    n = split(makes[header], list, " ")
    for (i = 1; i <= n; ++i) {
        if (list[i] ~ /^::/) words[substr(list[i], 3)]
        else uses[list[i]]
    }
    n = split(includes[header], list, " ")
    for (i = 1; i <= n; ++i) learn_from(list[i])
}

# An opened namespace brings in what other scopes have, too: that means something else from then on.
function open_scope(other,    list, i, n) {
    n = split(made_in[other], list, " ")
    for (i = 1; i <= n; ++i) {
        uses[scope "::" list[i]]
        if (list[i] in is_shared) locals[scope "::" list[i]] = other
    }
    if (!n) opens_unknown = 1
}
function open_enum(other,    list, i, n) {
    n = split(values[other], list, " ")
    for (i = 1; i <= n; ++i) locals[scope "::" list[i]] = other
}

function last_word(text) {
    gsub(/[^A-Za-z_0-9]+$/, "", text)
    sub(/.*[^A-Za-z_0-9]/, "", text)
    return text
}

# Notes the names that an unindented statement makes.
function declare(statement,    kind, rest, name) {
    gsub(/\[\[[a-z_]*\]\]/, "", statement)
    if (statement ~ /^(struct|class) [A-Za-z]+</) return  # for one more type
    while (gsub(/<[^<>]*>/, "", statement));
    if (statement ~ /^using namespace /) { sub(/;.*/, "", statement); open_scope(substr(statement, 17)); return }
    if (statement ~ /^using enum /) { open_enum(last_word(statement)); return }
    if (statement ~ /^namespace|^extern/) return
    if (statement ~ /^using [^=]*;/) {
        name = last_word(statement)
        if (!(name in scope_of) || name in is_shared) locals[scope "::" name] = statement
        return
    }
    if (match(statement, /^(struct|class|union|enum class|enum|using) +[A-Za-z_0-9]+/)) {
        locals[scope "::" last_word(substr(statement, 1, RLENGTH))]
        return
    }
    if (match(statement, /^[A-Z_]+\([A-Za-z_0-9]+/)) {  # macros make names of what they are given
        locals[substr(statement, 1, RLENGTH)]
        return
    }
    if (!match(statement, /[({=;,[]/)) return
    kind = substr(statement, RSTART, 1)
    rest = substr(statement, RSTART)
    name = substr(statement, 1, RSTART - 1)
    sub(/ +$/, "", name)
    if (name !~ /[ &*][A-Za-z_0-9]+$/ || name ~ /operator/) return  # a member's body, or a macro
    locals[scope "::" last_word(name)]
    while (kind != "(" && match(rest, /, *[A-Za-z_0-9]+ *[={;,[]/)) {
        locals[scope "::" last_word(substr(rest, RSTART, RLENGTH - 1))]
        rest = substr(rest, RSTART + RLENGTH - 1)
    }
}

# Which namespace a line lies in. The end of a short one isn't marked.
FNR == 1 { scope = ""; depth = 0 }
/^namespace / {
    outer[++depth] = scope
    if ($2 != "{") scope = scope (scope == "" ? "" : "::") $2
    opened = FNR
}
/^}  \/\/ namespace/ || (/^}$/ && FNR == opened + 2) { scope = outer[depth--] }

# What headers make, and lists of enumerators and rows.
FILENAME !~ /\.cpp$/ {
    if (/^#include "/) includes[FILENAME] = includes[FILENAME] " " substr($2, 2, length($2) - 2)
    if (/^ *enum .*{/) { enum = $0; sub(/ *[:{].*/, "", enum); enum = last_word(enum) }
    if (/^ENUM_BEGIN\(/) { enum = $0; sub(/,.*/, "", enum); enum = last_word(enum); next }
    if (enum != "") {
        line = $0; sub(/.*{|^ENTRY\(/, "", line); sub(/\/\/.*/, "", line)
        n = split(line, parts, ",")
        for (i = 1; i <= n; ++i)
            if (match(parts[i], /[A-Za-z_][A-Za-z_0-9]*/))
                values[enum] = values[enum] " " substr(parts[i], RSTART, RLENGTH)
        if (/}|^ENUM_END/) enum = ""
    }
    if (/^using .*::.*;/) next
    if (!match($0, /^(class|struct|enum class|enum|union|using) +[A-Za-z_0-9]+|^ROW_BEGIN\([A-Za-z]+/) &&
        !match($0, /^[A-Za-z][^(]*[ &*][A-Za-z_0-9]+\(/)) next
    name = last_word(substr($0, 1, RLENGTH))
    makes[FILENAME] = makes[FILENAME] " " scope "::" name
    made_in[scope] = made_in[scope] " " name
    if (name in scope_of && scope_of[name] != scope) is_shared[name]
    scope_of[name] = scope
    next
}

FNR == 1 {
    sort_in()
    file = FILENAME
    split("", locals); split("", words); split("", uses); split("", spaces); split("", included); split("", known)
    bytes = alone = opens_unknown = 0
    statement = ""
}
{ bytes += length($0); spaces[scope] }
/^#include "/ { included[substr($2, 2, length($2) - 2)] }
/^#define|^#include <stb\// { alone = 1 }  # macros stay
/^#/ { next }
{
    line = $0
    gsub(/\\"/, "", line); gsub(/"[^"]*"/, "\"\"", line); sub(/\/\/.*/, "", line)
    own = line
    gsub(/(\.|->|::) *[A-Za-z_][A-Za-z_0-9]*/, "", own)  # without members
    n = split(own, parts, /[^A-Za-z_0-9]+/)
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
