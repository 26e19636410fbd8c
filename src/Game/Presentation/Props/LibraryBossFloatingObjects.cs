using Engine.Animation;
using Engine.Content;
using Engine.Figures;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Entities;

namespace Talvik.Presentation.Props;

/// <summary>Things that float around a boss, and go one by one as the boss is hit: the last first.</summary>
public sealed class LibraryBossFloatingObjects : Behaviour
{
    [Authored] private SceneObject[] _floatingObjects = [];

    /// <summary>Times that the boss flinches until one of them goes.</summary>
    [Authored] private int _hitsPerObject;

    /// <summary>Shown where one has gone.</summary>
    [Authored] private AbilityVisualEffect? _removeObjectVfx;

    private Animator? _animator;
    private int _activeObjectCount, _hits;

    public void AnimEventHit()
    {
        if (++_hits < _hitsPerObject) return;
        RemoveObject();
        _hits = 0;
    }

    public void AnimEventRemoveAllObjects()
    {
        foreach (var floating in _floatingObjects) floating.Active = false;
    }

    public void RemoveObject()
    {
        if (--_activeObjectCount < 0) return;
        var floating = _floatingObjects[_activeObjectCount];
        _removeObjectVfx?.Copy(floating.Transform.Position, Quaternion.Identity).SetupVFX();
        floating.Active = false;
    }

    protected override void OnStarted()
    {
        foreach (var floating in _floatingObjects) floating.Active = true;
        (_hits, _activeObjectCount) = (0, _floatingObjects.Length);
        _animator = Object.Get<Animator>();
        _animator?.States.Entered += Follow;
    }

    protected override void OnDestroyed() => _animator?.States.Entered -= Follow;

    private void Follow(AnimationState state)
    {
        if (state.Name == "Hit") AnimEventHit();
        else if (state.Hash == EntityAnimationsHandler.DieAnim) AnimEventRemoveAllObjects();
    }
}
