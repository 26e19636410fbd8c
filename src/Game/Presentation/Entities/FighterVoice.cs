using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>What a fighter utters in a fight: seldom enough that nobody tires of it.</summary>
public sealed class FighterVoice : Behaviour
{
    /// <summary>The share of all health from which a blow hurts.</summary>
    private const float Painful = 0.05f;

    /// <summary>Sound made when an ability is cast.</summary>
    [Authored] private AudioDefinition? _effort;
    [Authored] private AudioDefinition? _hurt;

    /// <summary>Seconds for which the voice is silent after each sound.</summary>
    [Authored] private float _pause = 7;

    private double _silentUntil;

    protected override void OnStarted()
    {
        if (Object.GetAbove<BaseStats>() is not { } stats) return;
        Keep(stats.OnHealthChanged.Where(static change => -change.Delta > Painful * change.Target.GetMaxHealth() && !change.Target.IsDead)
            .Subscribe(_ => Say(_hurt)));
        if (Object.GetAbove<AbilitySet>() is { } abilities)
            Keep(abilities.AbilityCastSuccess
                .Where(static ability => ability.Type.IsUsualCard())
                .Subscribe(_ => Say(_effort)));
    }

    private void Say(AudioDefinition? word)
    {
        if (word == null || GameTime.RealSeconds < _silentUntil) return;
        _silentUntil = GameTime.RealSeconds + _pause;
        word.CreateSourceAndPlay(Transform);
    }
}
