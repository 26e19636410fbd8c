using Engine.Loop;
using Talvik.Fight;

namespace Talvik.Stats;

// Whoever players save, because a foe asked for it or because the next hit would be the end, goes from nearly lost to safe.
public sealed partial class BaseStats
{
    /// <summary>The share of health that a saved hero has at least.</summary>
    private const float SavedHealth = 0.5f;

    /// <summary>Seconds for which nothing wounds a hero who was saved. What foes wind up after that is to land.</summary>
    private const float Safe = 3.05f;

    /// <summary>The share of health below which a great blow leaves a hero next to nothing.</summary>
    private const float NextToNothing = 0.2f;

    /// <summary>Seconds for which nothing wounds them then: a player who is ready sees it, finds the card, and it works.</summary>
    private const float TimeToHelp = 2.5f;

    /// <summary>Seconds for which a great blow may still hit them after its clock has run out: some come down three times.</summary>
    private const float LateHit = 1.2f;

    private double _clingsUntil = double.NegativeInfinity, _safeUntil = double.NegativeInfinity, _sparedUntil = double.NegativeInfinity;
    private bool _awaitsRescue;

    /// <summary>
    /// Until then, in seconds of the game's clock, friends help this hero before any other: somebody was just pressed for that.
    /// </summary>
    internal double HelpedFirstUntil { get; set; } = double.NegativeInfinity;

    /// <summary>A great blow has just left next to nothing. Without help the next hit is the end.</summary>
    public bool Clings => !IsDead && GameTime.Seconds < _clingsUntil;

    /// <summary>Saved a moment ago. Nothing wounds them, and players see that for as long as anybody would.</summary>
    public bool IsSafe => !IsDead && GameTime.Seconds < _safeUntil && Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead);

    /// <summary>Whether the next healing is the one that players have pressed for.</summary>
    internal bool AwaitsRescue => _awaitsRescue && GameTime.Seconds < HelpedFirstUntil;

    /// <summary>What that gives at least.</summary>
    internal float NeededToSave => SavedHealth * GetMaxHealth() - Health;

    /// <summary>Players have pressed what helps, which comes in a moment.</summary>
    internal void Save()
    {
        (_awaitsRescue, _clingsUntil) = (true, double.NegativeInfinity);
        _safeUntil = Spare(Safe);
    }

    internal void EndRescue() => _awaitsRescue = false;

    /// <summary>Where somebody is ready to help, a great blow that leaves next to nothing leaves time for that too.</summary>
    private void ClingAfter(HealthChangedEvent blow)
    {
        if (!IsDead && HealthShare < NextToNothing && blow is { IsWound: true, Source: { IsUnannounced: false, StatusEffect: null } }
            && FindFoe(blow.Source) != null && _combatService.CanBeSaved(this))
            _clingsUntil = Spare(TimeToHelp);
    }

    /// <summary>Whether nothing will wound them in so many seconds either. Players see on their bar what comes after that.</summary>
    private bool IsSparedFor(float seconds) => GetStatValue(Stat.Immortal) != 0
        && (GameTime.Seconds > _sparedUntil || GameTime.Seconds + seconds + LateHit < _sparedUntil);

    /// <summary>For so many seconds nothing wounds them.</summary>
    /// <returns>Until when, in seconds of the game's clock.</returns>
    internal double Spare(float seconds)
    {
        ModifyStats(Stat.Immortal, 1, isMultiplier: false, modifyBase: false, seconds);
        _sparedUntil = Math.Max(_sparedUntil, GameTime.Seconds + seconds);
        return GameTime.Seconds + seconds;
    }
}
