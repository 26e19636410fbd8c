/*
 * Checks the shipped content for sounds that nothing uses and for controls that make no sound. The
 * first test compares the recipes with the names found in the content's JSON files, the second
 * goes through the controls of all templates. Both share one loaded GameContent, because loading
 * it for each test would be needless work.
 */
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Host;
using Talvik.Screens.Widgets;

namespace Game.Tests.App;

public sealed partial class SoundContentTests(SoundContentTests.Loaded loaded) : IClassFixture<SoundContentTests.Loaded>
{
    /// <summary>Controls that are heard through what they do, and those for testers.</summary>
    private static readonly string[] WithoutSoundOfTheirOwn =
    [
        "pointer/area", "panel/hold", "quest/folder/background", "quests/background", "debug", "abilities/screen", "ability-test", "widgets/dropdown",
        "widgets/text-input",
    ];

    private readonly GameContent _content = loaded.Content;

    [Fact]
    public void Every_sound_is_used()
    {
        var named = Directory.EnumerateFiles(Play.Content, "*.json", SearchOption.AllDirectories)
            .SelectMany(static file => SoundName().Matches(File.ReadAllText(file))).Select(static name => name.Groups[1].Value);

        // Whatever is left over has a recipe, as an effect or a piece, but no JSON file names it.
        Assert.Empty(_content.Recipes.Effects.Keys.Concat(_content.Recipes.Pieces.Keys).Except(named));
    }

    [Fact]
    public void Every_control_has_a_sound()
    {
        // Inactive controls count too, since they may be shown later. Exceptions match any part of
        // the path, so a short entry such as "debug" excuses every control with that word in its
        // path.
        var silent = _content.Assets.All<Template>()
            .SelectMany(static template => template.Root.GetAllBelow<Control>(withInactive: true), Describe)
            .Where(static control => !control.HasSound && !WithoutSoundOfTheirOwn.Any(control.Path.Contains));

        Assert.Equal("", string.Join('\n', silent.Select(static control => control.Path).Order()));
    }

    /// <summary>
    /// A Refusal counts as a sound only on a control that cannot be used.
    /// </summary>
    private static (string Path, bool HasSound) Describe(Template template, Control control) => ($"{template.AssetName}: {control.Object}",
        control.Object.Behaviours.Any(other =>
            other is ButtonSounds or ToggleSounds or SliderSounds || (other is Refusal && !control.Interactable)));

    /// <summary>
    /// Finds names right after a quotation mark and captures the part behind the slash:
    /// "sounds/hub" gives hub.
    /// </summary>
    [GeneratedRegex("""(?<=")(?:audio|sounds)/([\w-]+)""")]
    private static partial Regex SoundName();

    /// <summary>
    /// The class fixture: xUnit creates it once for the tests of this class and disposes of it
    /// after the last one.
    /// </summary>
    public sealed class Loaded : IDisposable
    {
        public GameContent Content { get; } = GameContent.Load(Play.Content);

        public void Dispose() => Content.Dispose();
    }
}
