using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Screens.Story;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Who leads the fight, and what it has to say to whoever comes in. A talk takes its place: the box would stand on the name. A click ends it.
/// </summary>
public sealed class FirstWordsSign : MomentSign
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private BarkPanel _words = null!;
    [Authored(Required = true)] private Button _skipButton = null!;

    /// <summary>Size of the letters for the names of mini-bosses, and of great ones.</summary>
    [Authored] private float _size = 76, _greatSize = 92;

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeTime = 0.15f;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_bossEntranceService.ObserveEntering
            .CombineLatest(_dialogueService.ObserveDialogueActive(), static (boss, isTalking) => isTalking ? null : boss)
            .DistinctUntilChanged().Skip(1).Subscribe(Show));
        Keep(_skipButton.Clicked.Subscribe(_ => _bossEntranceService.Skip()));
    }

    private void Show(BaseStats? boss)
    {
        if (EnemyConfig.Of(boss) is { } foe)
        {
            (_name.Text, _name.FontSize) = (foe.Name, foe.IsBoss ? _greatSize : _size);
            _words.Dress(foe.FirstWords, foe.GenerateSpeakerDefinition());
        }
        Fade(boss != null, boss == null ? 0 : _fadeTime); // the cards come back to its place at once
    }
}
