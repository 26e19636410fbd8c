/*
 * Writes a JSON template to a temporary folder, loads it through ContentLibrary and plays the
 * tweeners of a copy. The end state is read from the copy, and the template is checked for an
 * unchanged scale.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Tween;

namespace Game.Tests.Common;

public class AuthoredTweenTests
{
    /// <summary>
    /// The colour part waits for the end of "grow", so the sequence takes 0.5 + 0.5 = 1 second.
    /// </summary>
    private const string Badge = """
        { "Template": {
            "UiRect": "centre 0 100, middle 0 100",
            "CanvasGroup": { },
            "ComplexTweener": { "name": "appear", "tweens": [
                { "name": "grow", "parameters": { "duration": 0.5, "curve": "Back", "easeEnd": "Out" },
                  "tweenTarget": { "LocalScaleTweenTarget": { "transform": "icon", "targetValue": [2, 2, 2], "initialValue": [0.5, 0.5, 1] } } },
                { "parameters": { "duration": 0.5, "curve": "Custom", "customCurve": [[0, 0], [1, 1]] },
                  "sequenceDependencyType": "OnEnd", "sequenceDependencyName": "grow",
                  "tweenTarget": { "ImageColorTweenTarget": { "image": "icon", "targetValue": "#FF000000", "channels": ["G", "B"] } } } ] },
            "Tweener:leave": { "definition": { "tweenTarget": { "CanvasGroupAlphaTweenTarget": { "canvasGroup": "." } } } },
            "/icon": { "Image": { "sprite": "plain" } } } }
        """;

    [Fact]
    public void An_animation_from_a_file_plays_on_the_copy_alone()
    {
        using var game = new GameFixture();
        var folder = Directory.CreateTempSubdirectory("content");
        File.WriteAllText(Path.Combine(folder.FullName, "badge.json"), Badge);
        var template = ContentLibrary.Load(folder.FullName, [typeof(Tweener).Assembly]).Get<Template>("badge").Root;
        // Deleted before the copy is made, so the template has to live without its file.
        folder.Delete(recursive: true);

        var badge = template.Copy();
        var icon = badge.Find("icon")!.Get<Image>()!;
        badge.Get<ComplexTweener>()!.Play();
        badge.Get<Tweener>()!.Play();
        // Play sets the initial scale at once, before any frame has run.
        Assert.Equal(0.5f, icon.Transform.LocalScale.X);
        // Thirteen frames make 1.3 s, past the end of both parts.
        game.Frames(13, 0.1f);

        // The target multiplies the initial value: 0.5 × 2 = 1 for X and Y, 1 × 2 = 2 for Z.
        Assert.Equal(new Vector3(1, 1, 2), icon.Transform.LocalScale);
        Assert.Equal(new Colour(1, 0, 0), icon.Colour);
        Assert.Equal(0, badge.Get<CanvasGroup>()!.Alpha);
        Assert.Equal(Vector3.One, template.Find("icon")!.Transform.LocalScale);
    }
}
