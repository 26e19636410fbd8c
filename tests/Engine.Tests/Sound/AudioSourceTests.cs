/*
 * Checks how a sound source on a scene object follows that object: its position, its activity and
 * its end. The game is bound to the mixer of Ears, so what the components do can be read as a
 * level in the mixed output. A frame runs between a change in the scene and listening where the
 * change has to reach the mixer.
 */
using Engine.Objects;
using Engine.Sound;

namespace Engine.Tests.Sound;

public class AudioSourceTests
{
    private readonly Ears _ears = new();

    [Fact]
    public void A_source_is_heard_from_where_its_object_goes()
    {
        using var game = new GameFixture(bindings => bindings.Value(_ears.Mixer));
        var car = new SceneObject("car", game.Scene);
        var source = new SceneObject("engine", car).Add<AudioSource>();
        source.IsPlaced = true;
        source.Play(Ears.Steady(0.4f));
        Assert.Equal(0.4f, _ears.Level(), 0.002f);

        // The parent is moved, not the source, and 30 units away nothing may be left to hear.
        car.Transform.Position = new Vector3(0, 0, 30);
        game.Frames(1);
        Assert.Equal(0, _ears.Level());
    }

    [Fact]
    public void A_source_falls_silent_with_its_object_and_begins_only_when_told_to()
    {
        using var game = new GameFixture(bindings => bindings.Value(_ears.Mixer));
        var parent = new SceneObject("parent", game.Scene);
        var source = new SceneObject("child", parent).Add<AudioSource>();
        source.Play(Ears.Steady(0.4f));
        parent.Active = false;
        Assert.False(source.IsPlaying);
        // Playing on an inactive object must not be remembered and started once the parent wakes.
        source.Play(Ears.Steady(0.4f));
        parent.Active = true;
        game.Frames(1);
        Assert.Equal(0, _ears.Level());

        source.Play(Ears.Steady(0.4f));
        Assert.Equal(0.4f, _ears.Level(), 0.002f);
        parent.Destroy();
        game.Frames(1);
        Assert.Equal(0, _ears.Level());
    }
}
