using Engine.Content;
using Engine.Loop;
using Engine.Objects;

namespace Talvik.Presentation.Cameras;

/// <summary>Glides to its target, and then stays on it.</summary>
public sealed class EncounterCameraDolly : Behaviour
{
    /// <summary>Speed of a move between two positions; 1 takes one second.</summary>
    [Authored] private float _lerpSpeed = 1;

    private Transform? _targetTransform;
    private Vector3 _startLerpPosition;
    private float _lerpTimer;

    public void SetDollyTarget(Transform? target, float speed)
    {
        _targetTransform = target;
        if (target == null) return;
        _startLerpPosition = Transform.Position;
        _lerpSpeed = speed;
        _lerpTimer = 0;
    }

    protected override void OnFrame()
    {
        if (_targetTransform is not { Object.IsDestroyed: false }) return;
        _lerpTimer += GameTime.Delta * _lerpSpeed;
        Transform.Position = Vector3.Lerp(_startLerpPosition, _targetTransform.Position, Math.Clamp(_lerpTimer, 0, 1));
    }
}
