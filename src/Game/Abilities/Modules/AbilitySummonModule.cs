using Engine.Content;
using Engine.Ui;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.Summons;

namespace Talvik.Abilities;

/// <summary>Describes a summoned ally for the screens.</summary>
public sealed class AbilitySummonModule : AbilityModule
{
    [Authored] private string _summonName = "";
    [Authored] private Sprite? _summonIcon;
    [Authored] private Sprite? _summonPortrait;

    /// <summary>The summon's role, as screens show it.</summary>
    [Authored] private SummonType? _summonType;
    [Authored] private int _powerLevel;
    [Authored] private Rarity? _rarity;
    [Authored] private int _summonLevel;

    /// <summary>The clique whose hits it deals.</summary>
    [Authored] private ElementalType? _damageType;

    /// <summary>How fast the summon charges, as screens show it.</summary>
    [Authored] private ChargeRate _chargeRate;

    /// <summary>What it does for the squad as soon as it comes, in a few words that players read over its head.</summary>
    [Authored] private string _firstDeed = "";

    /// <summary>When that helps most. Its gauge says so then, in a word of the kind that cards have.</summary>
    [Authored] private SummonMoment _bestMoments;
    [Authored] private string _call = "";

    public string SummonName => _summonName;
    public Sprite? SummonIcon => _summonIcon;
    public Sprite? SummonPortrait => _summonPortrait;
    public SummonType? SummonType => _summonType;
    public int PowerLevel => _powerLevel;
    public Rarity? Rarity => _rarity;
    public int SummonLevel => _summonLevel;
    public ElementalType? DamageType => _damageType;
    public ChargeRate ChargeRate => _chargeRate;
    public string FirstDeed => _firstDeed;
    public SummonMoment BestMoments => _bestMoments;
    public string Call => _call;

    public override ModuleLimitation Limitation => ModuleLimitation.SummonSpecific;

    public override void Activate(BaseStats[] targets)
    {
    }
}

public enum ChargeRate
{
    Fast = 0,
    Standard = 1,
    Slow = 2,
}
