/*
 * Loads a copy of the real content with six wrong files added, and checks that one
 * ContentException names them all, each with its file, line and reason. The copy lives in a
 * temporary folder that belongs to the test instance and is deleted by Dispose.
 */
using Engine.Content;
using Talvik.Host;

namespace Game.Tests.Startup;

public sealed class ContentMistakeTests : IDisposable
{
    private readonly string _content = Directory.CreateTempSubdirectory("talvik-content-").FullName;

    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public void A_wrong_name_or_a_missing_reference_is_told_with_file_and_line()
    {
        (string Written, string Told)[] mistakes =
        [
            ("""{ "Template": { "Model": { "figure": "foe.skulball" } } }""", "there is no figure 'foe.skulball'; did you mean 'foe.skullball'?"),
            ("""{ "Template": { "Animator": { "firstState": "Dancing" } } }""", "there is no animation 'Dancing'"),
            ("""{ "AnimaticConfig": { "sceneName": "scenes/hbu" } }""", "there is no scene 'scenes/hbu'"),
            ("""{ "Template": { "Shortcut": { "controlPath": "<Keyboard>/esc" } } }""", "there is no control '<Keyboard>/esc'"),
            ("""{ "DailyChallenge": { "questObjective": { "DailyChallengeObjective": { "key": "levelUpAll" } } } }""", "there is no counter 'levelUpAll'"),
            ("""{ "from": "screens/pause", "PauseMenuViewModel.resumeButton": null }""", "PauseMenuViewModel needs the field 'resumeButton'"),
        ];
        foreach (string file in Directory.EnumerateFiles(Play.Content, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(_content, Path.GetRelativePath(Play.Content, file));
            // File.Copy makes no folders, so the target's folder has to be there first; creating
            // one that exists does nothing.
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        foreach (var (i, mistake) in mistakes.Index()) File.WriteAllText(Path.Combine(_content, $"wrong-{i}.json"), "\n" + mistake.Written);

        // Loading must gather its problems and not stop at the first, since all six are looked for
        // in the joined text of a single exception.
        string told = string.Join('\n', Assert.Throws<ContentException>(() => GameContent.Load(_content)).Problems);
        foreach (var (i, mistake) in mistakes.Index()) Assert.Contains($"wrong-{i}.json:2: {mistake.Told}", told);
    }
}
