using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Screens.Run;

/// <summary>Tints the screen as the weakest living hero nears their end.</summary>
public sealed class LowHealthOverlay : Behaviour
{
    [Authored(Required = true)] private Image _overlayImage = null!;

    /// <summary>The share of base health below which a hero counts as low.</summary>
    [Authored(Min = 0)] private float _lifeThreshold = 0.2f;

    /// <summary>The tint's greatest opacity. It begins when a hero is this far from the threshold to no health.</summary>
    [Authored] private float _maxAlpha = 0.5f;

    [Inject] private readonly IPartyService _partyService = null!;

    protected override void OnStarted()
    {
        Tint([]);
        Keep(_partyService.ObservePlayerPartyMembers.Select(members => members.Select(ObserveDanger).CombineLatestList()).Switch()
            .Subscribe(Tint));
    }

    /// <summary>0 at the threshold and above it, 1 without health.</summary>
    private Observable<float> ObserveDanger(Character hero) => hero.Stats.ObserveHealth
        .CombineLatest(hero.Stats.ObservableStatBaseValue(Stat.MaxHealth),
            (health, most) => health < _lifeThreshold * most ? 1 - health / (_lifeThreshold * most) : 0)
        .DistinctUntilChanged();

    private void Tint(float[] dangers)
    {
        float danger = dangers.Length == 0 ? 0 : dangers.Where(static danger => danger < 1).DefaultIfEmpty(1).Max();
        float opacity = Math.Clamp(danger - _maxAlpha, 0, _maxAlpha);
        _overlayImage.Colour = _overlayImage.Colour with { A = opacity };
        _overlayImage.Enabled = opacity > 0;
    }
}
