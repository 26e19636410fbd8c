using R3;
using Talvik.Abilities;
using Talvik.Hints;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>
/// Knows what hurts the squad in the present fight: after a defeat the doctor's note names the worst of it, and the advice follows that.
/// </summary>
public sealed class DefeatService(CombatService combatService) : IDisposable
{
    /// <summary>Health that each kind of harm has taken.</summary>
    private readonly Dictionary<Harm, float> _taken = [];

    /// <summary>The last great blow of each foe that came down.</summary>
    private readonly Dictionary<BaseStats, Ability> _landed = [];
    private readonly CompositeDisposable _watch = [];
    private bool _facesGreatBoss;

    /// <summary>What the storm waited for when it last hurt somebody.</summary>
    private BlowAnswer _endsStorm;

    /// <summary>What has taken most.</summary>
    public Harm Worst
    {
        get
        {
            var worst = _taken.OrderByDescending(static harm => harm.Value).FirstOrDefault().Key;
            return worst.IsOfStorm ? worst with { Answer = _endsStorm } : worst;
        }
    }

    /// <summary>Which hints speak of it.</summary>
    public HintContext Trouble => Worst.Answer == null ? HintContext.PlainHits
        : _facesGreatBoss ? HintContext.GreatBoss : HintContext.RedRings;

    public void FightBegins(bool hasGreatBoss)
    {
        _facesGreatBoss = hasGreatBoss;
        _taken.Clear();
        _landed.Clear();
        if (_watch.Count > 0) return;
        _watch.Add(GreatBlows.ObserveLanded(combatService).Merge(GreatBlows.ObserveProvoked(combatService))
            .Subscribe(blow => _landed[blow.AbilitySource.Stats!] = blow));
        _watch.Add(combatService.OnHealthChanged.Where(static hit => hit.Delta < 0 && hit.Target.IsPlayer()).Subscribe(hit =>
        {
            var harm = KindOf(hit.Source);
            _taken[harm] = _taken.GetValueOrDefault(harm) - hit.Delta;
        }));
    }

    public void Dispose() => _watch.Dispose();

    /// <summary>A storm is one harm, with all its blows.</summary>
    private Harm KindOf(HealthChangedSource source)
    {
        if (source.Maker is not { } foe) return default;
        var blow = source.IsUnannounced ? null : _landed.GetValueOrDefault(foe);
        if (Storm.Of(foe) is not { IsOver: false } storm || blow == null || !Storm.Has(blow))
            return new Harm(blow == null ? null : GreatBlows.KindOf(blow));
        _endsStorm = GreatBlows.KindOf(storm.Next);
        return new Harm(Answer: null, IsOfStorm: true);
    }
}

/// <summary>What hurts heroes.</summary>
/// <param name="Answer">What would have spared them. None for plain blows, which nobody stops.</param>
public readonly record struct Harm(BlowAnswer? Answer, bool IsOfStorm = false);
