using R3;
using Talvik.Abilities;
using Talvik.Hints;

namespace Talvik.Fight;

/// <summary>Knows what troubles the squad in the present fight: the doctor's note names it after a defeat, and the advice follows it.</summary>
public sealed class DefeatService(CombatService combatService) : IDisposable
{
    private IDisposable? _watch;
    private bool _facesGreatBoss;

    /// <summary>Great blows that nobody has stopped.</summary>
    public int BlowsTaken { get; private set; }

    /// <summary>Which hints speak of that trouble.</summary>
    public HintContext Trouble => BlowsTaken == 0 ? HintContext.PlainHits : _facesGreatBoss ? HintContext.GreatBoss : HintContext.RedRings;

    public void FightBegins(bool hasGreatBoss)
    {
        (BlowsTaken, _facesGreatBoss) = (0, hasGreatBoss);
        _watch ??= GreatBlows.ObserveLanded(combatService).Subscribe(_ => BlowsTaken++);
    }

    public void Dispose() => _watch?.Dispose();
}
