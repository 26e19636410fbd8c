using Engine.Content;
using Engine.Figures;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Makes a revived fighter bounce up, with a visual effect.</summary>
public sealed class ReviveEffect : Behaviour
{
    [Authored] private AbilityVisualEffect? _effect;

    /// <summary>How fast the body stretches.</summary>
    [Authored] private float _start = 8;

    protected override void OnStarted()
    {
        if (Object.Get<BaseStats>() is { } stats) Keep(stats.OnResurrected.Skip(1).Subscribe(_ => Rise().Detach()));
    }

    private async Task Rise()
    {
        await Wait.NextFrame(); // they return to their place in the party first
        if (IsDestroyed) return;
        Object.GetBelow<Animator>()?.Push(_start);
        _effect?.Copy(Transform.Position, Quaternion.Identity).SetupVFX();
    }
}
