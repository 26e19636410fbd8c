/*
 * Holds the numbers of a stat sheet as a content asset and computes nothing from them. The fields
 * start from the defaults given here, except BasePowerLevel, which starts at 0.
 */
using Engine.Content;

namespace Talvik.Characters.Stats;

// STAND-IN: the stat sheet with its levels, ranks and element
public sealed class StatsConfig : Asset
{
    public float MaxHealth = 1000;
    public float BaseAttack = 10;
    public float AttackVariance = 0.15f;
    public float BaseDefense = 10;
    public float BaseSupport = 10;
    public float BaseThreat = 10;
    public float BaseSpeed = 40;
    public float BaseMoveSpeed = 5;
    public float BaseCritChance = 0.15f;
    public float BaseCritRate = 1.5f;
    public float BaseEvasion = 0.15f;
    public float BaseAccuracy = 1;
    public int BasePowerLevel;
}
