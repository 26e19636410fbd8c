using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>
/// Counts how many great blows of a fight left the player a choice: at some moment two cards were ready that answer them, and each adds something
/// else.
/// </summary>
internal sealed class TwoAnswers : IDisposable
{
    private readonly CombatService _combat;
    private readonly Fight _fight;
    private readonly IDisposable _watch;
    private readonly Dictionary<(Ability, double), bool> _blows = [];

    public TwoAnswers(CombatService combat, Fight fight)
    {
        (_combat, _fight) = (combat, fight);
        _watch = Observable.EveryUpdate().Subscribe(_ => Look());
    }

    public int All => _blows.Count;
    public int Open => _blows.Count(static blow => blow.Value);

    /// <summary>The same of what a great boss asks for in its storm.</summary>
    public int OfStorm => _blows.Count(static blow => Storm.Has(blow.Key.Item1));
    public int OpenOfStorm => _blows.Count(static blow => Storm.Has(blow.Key.Item1) && blow.Value);

    public void Dispose() => _watch.Dispose();

    private void Look()
    {
        foreach (var blow in GreatBlows.FindWoundUp(_combat))
            if (GreatBlows.AnswerTo(blow) != BlowAnswer.Wait && !GreatBlows.IsGift(blow))
                _blows[(blow, blow.BegunAt)] = _blows.GetValueOrDefault((blow, blow.BegunAt)) || LeavesChoice(blow);
    }

    /// <summary>What hurts nobody adds nothing, however many strikers could do it.</summary>
    private bool LeavesChoice(Ability blow)
    {
        var answers = _fight.Heroes.Select(static hero => hero.ReadyCard).OfType<Ability>()
            .Select(card => (card.Deed, Use: GreatBlows.FindUse(card, blow, later: BlowAnswerService.Readable)))
            .Where(static card => card.Use != null);
        return (blow.AbilitySource.Stats!.IsSheltered ? answers.Where(static card => card.Use != BlowAnswer.Strike) : answers).Distinct().Count() > 1;
    }
}
