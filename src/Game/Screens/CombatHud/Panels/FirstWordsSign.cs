using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Screens.Story;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Who a mini-boss is, and what it has to say to whoever comes in.</summary>
public sealed class FirstWordsSign : MomentSign
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private BarkPanel _words = null!;

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeTime = 0.15f;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_bossEntranceService.ObserveEntering.Skip(1).Subscribe(Show));
    }

    private void Show(BaseStats? boss)
    {
        if (EnemyConfig.Of(boss) is { } foe)
        {
            _name.Text = foe.Name;
            _words.Dress(foe.FirstWords, foe.GenerateSpeakerDefinition());
        }
        Fade(boss != null, _fadeTime);
    }
}
