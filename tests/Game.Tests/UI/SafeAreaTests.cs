/*
 * Checks that screens follow the safe area through their anchors, and that the second goes on
 * doing so after the first is destroyed.
 */
using Engine.Objects;
using Engine.Rendering;
using Engine.Tests;
using Engine.Ui;
using Talvik.UI;

namespace Game.Tests.UI;

public class SafeAreaTests
{
    [Fact]
    public void Screens_stay_beside_the_camera_hole_also_when_the_first_of_them_is_gone()
    {
        using var game = new GameFixture();
        GameScreen.Size = new Vector2(1000, 500);
        SafeAreaHelper Make()
        {
            var screen = new SceneObject("screen", game.Scene, new UiRect());
            return (SafeAreaHelper)screen.Add(new SafeAreaHelper().With("safeAreaTransform", screen.Transform));
        }
        var (first, second) = (Make(), Make());
        GameScreen.SafeArea = new Area(100, 0, 1000, 500);
        game.Frames(1);
        // The area begins at 100 of 1000 across, so the anchor begins at 0.1.
        Assert.All([first, second], helper => Assert.Equal(new Vector2(0.1f, 0), ((UiRect)helper.Transform).AnchorMin));

        first.Object.Destroy();
        game.Frames(1);
        // An empty area means the whole screen, so the anchors must go back to 0 and 1.
        GameScreen.SafeArea = default;
        game.Frames(1);
        Assert.Equal((Vector2.Zero, Vector2.One), (((UiRect)second.Transform).AnchorMin, ((UiRect)second.Transform).AnchorMax));
        // The size is static and would otherwise stay changed for later tests.
        GameScreen.Size = GameScreen.Design;
    }
}
