using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>Cheers over a foe who had to drop its great blow, or scolds over one who had better been left alone.</summary>
public sealed class StoppedBlowBanner : HeadBanner
{
    private const float HalfWidth = 80;

    [Authored(Required = true)] private Label _word = null!;

    /// <summary>It is the one that scolds.</summary>
    [Authored] private bool _scolds;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_scolds
            ? GreatBlows.ObserveProvoked(_combatService).Subscribe(blow => Show(blow, "Too soon!"))
            : GreatBlows.ObserveStopped(_combatService).Where(IsEarned)
                .Subscribe(blow => Show(blow, PraiseFor(blow))));
    }

    private static string PraiseFor(Ability blow) => blow switch
    {
        { AbilitySource.Stats: { } foe } when Storm.Of(foe)?.EndsWith(blow) == true => "Storm over!",
        _ when GreatBlows.AnswerTo(blow) == BlowAnswer.Wait => "Well waited!",
        _ => GreatBlows.WasStoppedLate(blow) ? "Perfect!" : "Stopped!",
    };

    private bool IsEarned(Ability blow) => _partyService.LocalPlayerPartyValue is { } party && GreatBlows.IsPlayersMerit(blow, party);

    private void Show(Ability blow, string word)
    {
        if (blow.AbilitySource.Stats is not { } foe || !TryPlace(foe, HalfWidth)) return;
        _word.Text = word;
        Show(inGameTime: true); // like the opening, whose sign takes its place
    }
}
