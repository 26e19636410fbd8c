using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Lets the player see a hero through the body of a fighter who stands before them.</summary>
public sealed class SeeThrough : Behaviour
{
    /// <summary>Where a hero's face is, in metres above the floor.</summary>
    private const float FaceHeight = 1;

    /// <summary>The share of the box around a body that it fills.</summary>
    private const float Girth = 0.8f;

    private const float Pace = 7;

    /// <summary>How much of the body fades. From half on it would throw no shadow.</summary>
    [Authored(Max = 1)] private float _most = 0.45f;

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CharacterService _characterService = null!;

    private BaseStats? _stats;
    private Model? _model;
    private EntityMaterialsComponent? _materials;
    private float _fade;

    protected override void OnStarted() =>
        (_stats, _model, _materials) = (Object.GetAbove<BaseStats>(), Object.Get<Model>(), Object.Get<EntityMaterialsComponent>());

    protected override void OnFrame()
    {
        if (_stats == null || _model?.Picture is not { } picture || _cameraService.MainCamera is not { } camera) return;
        float wanted = !_stats.IsDead && HidesHero(camera.View, picture.Figure) ? _most : 0;
        if (wanted == _fade) return;
        _fade = MathF.Abs(wanted - _fade) < 0.01f ? wanted : float.Lerp(_fade, wanted, 1 - MathF.Exp(-Pace * GameTime.RealDelta));
        _materials?.SeeThrough(_fade);
    }

    private bool HidesHero(CameraView view, PackedFigure figure)
    {
        var size = (figure.High - figure.Low) * Transform.WorldScale;
        var (foot, head) = (view.ToScreen(Transform.Position), view.ToScreen(Transform.Position + new Vector3(0, size.Y, 0)));
        var middle = ((foot + head) / 2).AsVector2();
        float width = view.ToScreen(Transform.Position + view.Right * (Girth * MathF.Min(size.X, size.Z) / 2)).X - foot.X;
        var radius = new Vector2(width, (head.Y - foot.Y) / 2);
        foreach (var hero in _characterService.SpawnedCharacters)
        {
            if (hero.Stats == _stats || hero.Stats.IsDead) continue;
            var face = view.ToScreen(hero.Transform.Position + new Vector3(0, FaceHeight, 0));
            if (face.Z > foot.Z && ((face.AsVector2() - middle) / radius).LengthSquared() < 1) return true;
        }
        return false;
    }
}
