# Sourced by scripts that play the built game in its window, by written commands. In $program they name it and its options, in $user
# a folder of their own, where "player" holds the player's progress and "log" all that the game tells.

fail() { echo "$1" >&2; cat "$user/log" >&2; exit 1; }

start() {
    coproc timeout 3600 "${program[@]}" --steered --size 800x450 --user "$user/player" 2>>"$user/log"
    running=$COPROC_PID
}

# Gives the game one command. Fails if the game refuses it; what the game said last is in $answer.
ask() {
    local line
    answer=
    echo "$*" >&"${COPROC[1]}"
    while read -r line <&"${COPROC[0]}"; do
        line=${line%$'\r'} # Windows ends its lines so
        case $line in ok) return 0 ;; failed:*) return 1 ;; *) answer=$line ;; esac
    done
    fail "The game ended, or ran out of time, at '$*'."
}

# Takes the one obvious button, or follows the finger of a lesson.
go_on() {
    ask click top/skip || ask click dialogue/continue || ask click panel/dismiss || ask click stage/continue || ask click path-card/go ||
        { ask read pointer/finger && ask finger; }
}

quit() {
    echo quit >&"${COPROC[1]}"
    wait "$running" || fail "The game ended with an error."
    if grep -qE '^(Error|Exception):' "$user/log"; then fail "The game has logged errors."; fi
}
