using Engine.Streams;
using R3;

namespace Talvik.Characters.Animations;

/// <summary>Shows how a fighter is: walking, stunned, hit, fallen, risen again.</summary>
public sealed class EntityAnimationsHandler : BaseAnimationsHandler
{
    private readonly Event<Unit> _onDeathAnimFinished = new();
    private bool _wasDead;

    /// <summary>The body has come to rest.</summary>
    public Observable<Unit> OnDeathAnimFinished => _onDeathAnimFinished;

    /// <summary>The dead do not move.</summary>
    public override bool CanStartAnimation() => !_wasDead && base.CanStartAnimation();

    public void PlayHitAnimation() => throw new NotImplementedException();

    /// <param name="x">To the side.</param>
    /// <param name="y">Ahead.</param>
    public void SetMovementValues(float x, float y) => throw new NotImplementedException();
}
