using Engine.Content;
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Talvik.Presentation.Entities;

namespace Talvik.Abilities;

/// <summary>
/// Whom an ability is about to call stand there as shadows, where they will appear: players see what they prevent. They belong to a sign, and go
/// with it.
/// </summary>
public sealed class ComingFoes : Behaviour
{
    /// <summary>A body without a figure.</summary>
    [Authored(Required = true)] private Model _shadow = null!;

    [Authored(Required = true)] private Material _material = null!;

    protected override void OnStarted()
    {
        if (Object.GetAbove<AbilityVisualEffectSign>()?.Ability is not { } ability) return;
        foreach (var call in ability.OnCastModules.OfType<AbilitySpawnEnemyModule>())
            foreach (var spawn in call.Spawns)
                if (spawn.Enemy?.VisualsTemplate is { } body) Show(body, call.FindPlace(spawn));
    }

    private void Show(Template body, Vector3 place)
    {
        if (body.Root.Get<Model>() is not { } usual) return;
        var shadow = _shadow.Object.Copy(place, Transform.Rotation, Object);
        shadow.Transform.LocalScale = usual.Transform.LocalScale;
        var model = shadow.Get<Model>()!;
        (model.Figure, model.Material) = (usual.Figure, _material);
        shadow.Get<StageTurn>()?.FacesPlayer = true;
        shadow.Active = true;
    }
}
