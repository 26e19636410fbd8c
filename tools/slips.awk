# Reads the compiler's logs, and prints unused lines and wrong formatting, which do not stop a build. Ends with 1 if there are any.
BEGIN { FS = "\"" }
/"ruleId"/ { rule = $4; allowed = 0 }
/"level"/ { level = $4 }
/"text"/ { text = $4 }
/"suppressions"/ { allowed = 1 }
/"uri"/ { file = $4 }
/"startLine"/ && level == "warning" && !allowed { gsub(/[^0-9]/, ""); print file ":" $0 ": " text " (" rule ")"; slips++ }
END { exit slips > 0 }
