using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Screens.Story;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>What a boss says as it falls, and what has felled it, with nothing else in sight. A click anywhere ends it.</summary>
public sealed class LastWordsSign : MomentSign
{
    [Authored(Required = true)] private BarkPanel _words = null!;
    [Authored(Required = true)] private Button _skipButton = null!;

    /// <summary>The last blow: what it took, and whose card it was.</summary>
    [Authored(Required = true)] private Label _harm = null!, _card = null!;

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeInTime = 0.12f;

    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    private readonly SerialDisposable _lastBlow = new();
    private ProudBlows _proudBlows = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_bossFallService.ObserveFalling.Skip(1).Subscribe(Show));
        Keep(_proudBlows = new ProudBlows(_combatService, _encounterService));
        Keep(_skipButton.Clicked.Subscribe(_ => _bossFallService.Skip()));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _lastBlow.Dispose();
    }

    /// <summary>
    /// The boss falls in the middle of the blow: what that was is told a moment later. A plain one is no triumph, and its maker's name
    /// would read as the speaker's.
    /// </summary>
    private void Tell(HealthChangedEvent blow)
    {
        if (blow.Source is { ComesByItself: true, StatusEffect: null }) return;
        if (_proudBlows.Contain(blow)) _harm.Text = NumberTexts.Of((int)MathF.Ceiling(-blow.UncappedDelta));
        if (blow.Source.StatusEffect is { } status) NameCard(status.EffectName); // nobody knows any more whose it was
        else if (blow.Source.Entity is { } hero) NameCard(FindLatestCard(hero) is { } card ? $"{card.Name}, by {hero.Name}" : $"by {hero.Name}");
    }

    private void NameCard(string words)
    {
        _card.Text = words;
        _card.Object.Parent!.Active = words != "";
    }

    private static Ability? FindLatestCard(BaseStats hero) => hero.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities
        .Where(static ability => ability.Type.IsCard()).MaxBy(static ability => ability.BegunAt);

    /// <summary>The words leave without a fade, because the heroes' cards come back to their place in the same moment.</summary>
    private void Show(BaseStats? boss)
    {
        _harm.Text = "";
        NameCard("");
        if (EnemyConfig.Of(boss) is { } foe) _words.Dress(foe.LastWords, foe.GenerateSpeakerDefinition());
        _lastBlow.Disposable = boss?.OnHealthChanged.Take(1).Subscribe(Tell);
        Fade(boss != null, boss != null ? _fadeInTime : 0);
    }
}
