using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;

namespace Talvik.Presentation.Effects;

/// <summary>A beam straight ahead to the first thing in its way, with an effect where it ends.</summary>
public sealed class Laser : EffectPart
{
    public float Width = 0.15f;

    /// <summary>Moved to the end of the beam.</summary>
    [Authored(Required = true)] private SceneObject _hitEffect = null!;

    /// <summary>Metres between a surface that is hit and the effect.</summary>
    [Authored] private float _hitOffset;

    /// <summary>The effect looks as the beam does, instead of away from the surface.</summary>
    [Authored] private bool _useLaserRotation;

    [Authored] private float _maxLength;

    private readonly List<Particles> _effects = [], _hit = [];
    private Vector3? _end;
    private bool _updateSaver;

    public override float WholeTime => 0;

    /// <summary>Ends the beam for good.</summary>
    public void DisablePrepare()
    {
        (_updateSaver, _end) = (true, null);
        foreach (var particles in _effects) particles.IsEmitting = false;
    }

    protected override void OnStarted()
    {
        Object.GetAllBelow(_effects);
        _hitEffect.GetAllBelow(_hit);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_updateSaver) return;
        bool hits = GameLoop.Current.Contacts.Cast(Transform.Position, Transform.Forward, _maxLength, out var hit);
        _end = hits ? hit.Point : Transform.Position + Transform.Forward * _maxLength;
        _hitEffect.Transform.Position = hits ? hit.Point + hit.Normal * _hitOffset : _end.Value;
        if (hits) _hitEffect.Transform.Rotation = _useLaserRotation ? Transform.Rotation : Angles.LookRotation(hit.Normal, Vector3.UnitY);
        foreach (var particles in hits ? _effects : _hit) particles.IsEmitting = hits;
    }

    protected override void Paint(Sprites sprites, float time)
    {
        if (_end is { } end)
            sprites.Ribbon([new(Transform.Position, Width), new(end, Width)], SpriteMask.Full, Colour.Linear, Cover, strength: Shine);
    }
}
