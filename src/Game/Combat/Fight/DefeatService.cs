using R3;
using Talvik.Abilities;
using Talvik.Hints;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>
/// Knows what took the last of the squad's health in the present fight: after a defeat the doctor's note names the worst of it, and the advice
/// follows that.
/// </summary>
public sealed class DefeatService(CombatService combatService) : IDisposable
{
    /// <summary>The share of a hero's full health that counts: what was lost before it did not fell them.</summary>
    private const float Last = 0.5f;

    /// <summary>How much more it weighs where only mana was missing: then it was also missing for healing between two great blows.</summary>
    private const float Dearth = 2;

    /// <summary>What each kind of harm had of that, for each hero.</summary>
    private readonly Dictionary<BaseStats, Dictionary<Harm, float>> _taken = [];

    /// <summary>The last great blow of each foe that came down.</summary>
    private readonly Dictionary<BaseStats, Ability> _landed = [];
    private readonly CompositeDisposable _watch = [];

    /// <summary>What the storm waited for when it last hurt somebody.</summary>
    private BlowAnswer _endsStorm;

    /// <summary>What has taken most of that.</summary>
    public Harm Worst
    {
        get
        {
            var worst = _taken.Values.SelectMany(static taken => taken).GroupBy(static harm => harm.Key, static harm => harm.Value)
                .MaxBy(static harm => harm.Sum() * (harm.Key.IsTooDear ? Dearth : 1))?.Key ?? default;
            return worst.IsOfStorm ? worst with { Answer = _endsStorm } : worst;
        }
    }

    /// <summary>Which hints speak of it.</summary>
    public HintContext Trouble => Worst switch
    {
        { IsOfStorm: true } => HintContext.Storm,
        { IsTooDear: true } => HintContext.NoMana,
        { Answer: null } => HintContext.PlainHits,
        { Answer: BlowAnswer.Strike } => HintContext.PurpleRings,
        { Answer: BlowAnswer.Heal } => HintContext.GreenRings,
        { Answer: BlowAnswer.Wait } => HintContext.Provoked,
        _ => HintContext.RedRings,
    };

    public void FightBegins()
    {
        _taken.Clear();
        _landed.Clear();
        if (_watch.Count > 0) return;
        _watch.Add(GreatBlows.ObserveLanded(combatService).Merge(GreatBlows.ObserveProvoked(combatService))
            .Subscribe(blow => _landed[blow.AbilitySource.Stats!] = blow));
        _watch.Add(combatService.OnHealthChanged.Where(static hit => hit.Delta < 0 && hit.Target.IsPlayer())
            .Subscribe(hit => Note(hit.Target, KindOf(hit.Source), -hit.Delta / hit.Target.GetMaxHealth())));
    }

    public void Dispose() => _watch.Dispose();

    /// <summary>Each wound takes the place of older ones.</summary>
    private void Note(BaseStats hero, Harm harm, float share)
    {
        if (!_taken.TryGetValue(hero, out var taken)) _taken[hero] = taken = [];
        float newer = MathF.Min(share / Last, 1);
        foreach (var older in taken.Keys) taken[older] *= 1 - newer;
        taken[harm] = taken.GetValueOrDefault(harm) + newer;
    }

    /// <summary>A storm is one harm, with all its blows.</summary>
    private Harm KindOf(HealthChangedSource source)
    {
        if (source.Maker is not { } foe || source.IsUnannounced || !_landed.TryGetValue(foe, out var blow)) return default;
        if (Storm.Of(foe) is not { IsOver: false } storm || !Storm.Has(blow))
            return GreatBlows.WasTooDear(blow) ? new(Answer: null, IsTooDear: true) : new(GreatBlows.MissedCallOf(blow));
        _endsStorm = GreatBlows.KindOf(storm.Next);
        return new Harm(Answer: null, IsOfStorm: true);
    }
}

/// <summary>What hurts heroes.</summary>
/// <param name="Answer">What would have spared them. None for plain blows, which nobody stops.</param>
/// <param name="IsTooDear">Whether the right card was ready for it, whichever that was, and only mana was missing.</param>
public readonly record struct Harm(BlowAnswer? Answer, bool IsOfStorm = false, bool IsTooDear = false);
