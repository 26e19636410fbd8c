using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// Turns the body of a standing fighter part of the way from its target to the player, as actors do, so that its face is seen. In a
/// fight, which is looked at from high above, it also leans back a little. Where the fighter aims does not change.
/// </summary>
public sealed class StageTurn : Behaviour
{
    private const float TurnRate = 9;

    /// <summary>
    /// Degrees from straight away within which a body keeps the side that it has turned to, or it would swing to and fro.
    /// </summary>
    private const float KeepsSide = 12;

    /// <summary>How far an eye looks down, in degrees, on which figures look best.</summary>
    private const float BestPitch = 37.5f;

    /// <summary>The share of all further degrees by which a body leans back. With all of them it would stand before the others again.</summary>
    private const float LeanShare = 0.5f;

    /// <summary>Degrees from the player's eye up to which a body is not turned at all.</summary>
    [Authored] private float _from = 30;

    /// <summary>The share of all further degrees that is taken back, and the most that this may come to.</summary>
    [Authored] private float _share = 0.5f, _most = 50;

    [Inject] private readonly CameraService _cameraService = null!;

    private BaseStats? _stats;
    private TargetTracker? _targetTracker;
    private CharacterMovement? _movement;
    private Model? _model;
    private float _degrees, _lean;

    /// <summary>Turns the body all the way, whatever the fighter does.</summary>
    public bool FacesPlayer { get; set; }

    protected override void OnStarted()
    {
        (_stats, _targetTracker, _movement, _model) =
            (Object.GetAbove<BaseStats>(), Object.GetAbove<TargetTracker>(), Object.GetAbove<CharacterMovement>(), Object.Get<Model>());
        _model?.PictureChanged += () => NeedsFrames = true;
    }

    protected override void OnFrame()
    {
        NeedsFrames = _model?.Picture != null;
        if (_cameraService.MainCamera is not { } camera || Transform.Parent is not { } fighter) return;
        var view = camera.View;
        var toPlayer = fighter.DirectionToLocal(view.Eye - Transform.Position);
        float wanted = Wanted(float.RadiansToDegrees(MathF.Atan2(toPlayer.X, toPlayer.Z)));
        _degrees = float.Lerp(_degrees, wanted, Share(FacesPlayer ? GameTime.RealDelta : GameTime.Delta));
        // who lies there would sink into the floor
        _lean = float.Lerp(_lean, _stats is { IsDead: true } ? 0 : Lean(view.Forward), Share(GameTime.Delta));
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(fighter.DirectionToLocal(view.Right), _lean)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(_degrees));

        static float Share(float passed) => 1 - MathF.Exp(-TurnRate * passed);
    }

    private static float Lean(Vector3 sight) => LeanShare * MathF.Max(0, MathF.Asin(-sight.Y) - float.DegreesToRadians(BestPitch));

    /// <param name="toPlayer">The turn that would face the player, from -180 to 180 degrees.</param>
    private float Wanted(float toPlayer)
    {
        float away = MathF.Abs(toPlayer);
        float side = away > 180 - KeepsSide ? _degrees : toPlayer;
        if (FacesPlayer) return MathF.CopySign(away, side);
        if (_stats is { IsDead: true }) return _degrees; // nobody turns over where they lie
        if (_targetTracker?.Target == null || _movement is { FacesItsWay: true }) return 0;
        return MathF.CopySign(Math.Clamp((away - _from) * _share, 0, _most), side);
    }
}
