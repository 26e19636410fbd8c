using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Fights.Balance;

/// <summary>Counts what foes asked for in a fight, and how much of it came to nothing: for one thing alone, and for two at once.</summary>
public sealed class Questions : IDisposable
{
    private readonly IDisposable _watch;

    public Questions(CombatService combat, Fight fight)
    {
        CouldPair = fight.Foes.SelectMany(static foe => GreatBlows.Of(foe).Select(blow => (Foe: foe, Call: GreatBlows.CallOf(blow))))
            .Where(static asked => asked.Call != BlowAnswer.Wait)
            .ToLookup(static asked => asked.Call, static asked => asked.Foe) is { Count: > 1 } words
            && words.SelectMany(static foes => foes).Distinct().Count() > 1;
        _watch = Disposable.Combine(
            GreatBlows.ObserveStopped(combat).Merge(GreatBlows.ObserveCutShort(combat))
                .Where(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait)
                .Subscribe(blow => Count(blow, isMissed: false)),
            GreatBlows.ObserveLanded(combat).Subscribe(blow => Count(blow, isMissed: true)));
    }

    /// <summary>Whether two of the foes can ask for different things.</summary>
    public bool CouldPair { get; }

    /// <summary>How many great blows came alone and as one of two, and how many of them have landed.</summary>
    public int Alone { get; private set; }
    public int AloneMissed { get; private set; }
    public int Paired { get; private set; }
    public int PairedMissed { get; private set; }

    public void Dispose() => _watch.Dispose();

    private void Count(Ability blow, bool isMissed)
    {
        int missed = isMissed ? 1 : 0;
        if (GreatBlows.FindPartner(blow) != null) (Paired, PairedMissed) = (Paired + 1, PairedMissed + missed);
        else (Alone, AloneMissed) = (Alone + 1, AloneMissed + missed);
    }
}
