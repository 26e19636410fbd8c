/*
 * Plays the story while CompiledMethods listens, then writes the generic methods it heard of to
 * the file given as the only argument.
 */
using Precompile;

const string usage = """
    Plays the first runs of the game in memory, and notes which generic code they use. Publishing compiles this code ahead, so that
    players don't wait for the compiler. Worth repeating after large changes; until then, new code only starts a little slower.
    Precompile src/Talvik/played.mibc
    """;

if (args is not [var file] || file.StartsWith('-')) return Usage.Print(args, usage);
using var compiled = new CompiledMethods();
// Runs in this process, as an EventListener hears only the runtime it lives in.
int failed = AppDomain.CurrentDomain.ExecuteAssemblyByName("Playthrough", "story", "--first", "1", "--runs", "14", "--replay");
if (failed != 0) return failed;
var profile = new ProfileFile();
foreach (var method in compiled.Generic()) profile.Add(method);
profile.Write(file);
Console.WriteLine($"{profile.Count} methods");
return 0;
