using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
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

    /// <summary>The last blow: how hard it was, if few in this fight were harder, and whose card it was.</summary>
    [Authored(Required = true)] private Label _harm = null!, _card = null!;

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeInTime = 0.12f;

    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    private ProudBlows _proudBlows = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_bossFallService.ObserveFalling.Skip(1).Subscribe(Show));
        Keep(_bossFallService.ObserveLastWord.Subscribe(Tell));
        Keep(_proudBlows = new ProudBlows(_combatService, _encounterService));
        Keep(_skipButton.Clicked.Subscribe(_ => _bossFallService.Skip()));
    }

    private void Tell(LastWord last)
    {
        var (blow, hero, card) = last;
        if (hero == null && blow.Source.StatusEffect == null) return; // the name of a plain one's maker would read as the speaker's
        float harm = _proudBlows.WholeOf(blow);
        if (harm > 0 && _proudBlows.Contain(harm)) _harm.Text = NumberTexts.Up(harm);
        NameCard(hero == null ? blow.Source.StatusEffect!.EffectName : card != null ? $"{card.Name}, by {hero.Name}" : $"by {hero.Name}");
    }

    private void NameCard(string words)
    {
        _card.Text = words;
        _card.Object.Parent!.Active = words != "";
    }

    /// <summary>The words leave without a fade, because the heroes' cards come back to their place in the same moment.</summary>
    private void Show(BaseStats? boss)
    {
        _harm.Text = "";
        NameCard("");
        if (EnemyConfig.Of(boss) is { } foe) _words.Dress(foe.LastWords, foe.GenerateSpeakerDefinition());
        Fade(boss != null, boss != null ? _fadeInTime : 0);
    }
}
