/*
 * Turns three effect objects on and off in answer to text events from the animator on the same
 * object. At start all three go off, then Follow is subscribed; it matches each text to a method
 * that passes true or false to one effect's toggle.
 */
using Engine.Content;
using Engine.Figures;
using Engine.Objects;

namespace Talvik.Presentation.Props;

/// <summary>
/// Switches a backpack's effects when its clips say so: a clip's event bears the name of a method, such as BackpackLandEnable.
/// </summary>
public sealed class BackpackAnimationEvents : Behaviour
{
    /// <summary>
    /// Each may stay unset; its toggle then does nothing.
    /// </summary>
    [Authored] private SceneObject? _appearEffect, _landEffect, _openEffect;

    private Animator? _animator;

    public void BackpackAppearEnable() => ToggleBackpackAppearEffect(true);
    public void BackpackAppearDisable() => ToggleBackpackAppearEffect(false);
    public void BackpackLandEnable() => ToggleBackpackLandEffect(true);
    public void BackpackLandDisable() => ToggleBackpackLandEffect(false);
    public void BackpackOpenEnable() => ToggleBackpackOpenEffect(true);
    public void BackpackOpenDisable() => ToggleBackpackOpenEffect(false);

    public void ToggleBackpackAppearEffect(bool on) => _appearEffect?.Active = on;
    public void ToggleBackpackLandEffect(bool on) => _landEffect?.Active = on;
    public void ToggleBackpackOpenEffect(bool on) => _openEffect?.Active = on;

    protected override void OnStarted()
    {
        // Hides effects authored as active, before Follow can hear an event that turns one on.
        BackpackAppearDisable();
        BackpackLandDisable();
        BackpackOpenDisable();
        _animator = Object.Get<Animator>();
        _animator?.Happened += Follow;
    }

    protected override void OnDestroyed() => _animator?.Happened -= Follow;

    private void Follow(string what)
    {
        // The match is exact and case-sensitive, and other texts are ignored. Renaming a method
        // changes its nameof text, so the clips' events must be renamed with it.
        switch (what)
        {
            case nameof(BackpackAppearEnable): BackpackAppearEnable(); break;
            case nameof(BackpackAppearDisable): BackpackAppearDisable(); break;
            case nameof(BackpackLandEnable): BackpackLandEnable(); break;
            case nameof(BackpackLandDisable): BackpackLandDisable(); break;
            case nameof(BackpackOpenEnable): BackpackOpenEnable(); break;
            case nameof(BackpackOpenDisable): BackpackOpenDisable(); break;
        }
    }
}
