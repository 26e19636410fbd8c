using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Common.Maths;
using Talvik.Common.Objects;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// The ordinary attack: damage that is rolled from the caster's stats. Abilities strike critically whenever their target stands open, and
/// twice as hard if its great blow was stopped late. While no striker stands, plain blows make use of that too.
/// </summary>
public sealed class AbilityDamageModule : AbilityModule
{
    private static readonly Vector3 NoBoneOffset = Vector3.UnitY;

    /// <summary>Metres that a foe loses whom an ability strikes while it stands open.</summary>
    private const float StepBack = 0.8f;

    /// <summary>How large a hit is shown that a card makes, as a multiple of its effect's usual size.</summary>
    private const float LightestCard = 0.5f, HeaviestCard = 1.25f;

    /// <summary>
    /// The share of full health that a great trick takes from whoever leads a fight, if it would take the other one by its numbers: each is worth its
    /// wait, and none ends the fight. Great bosses lose more, since usual cards bite deep into them, and most if they stand open: it is to be the
    /// greatest moment of that fight.
    /// </summary>
    private const float TrickOfLeader = 0.1f, TrickOfGreatBoss = 0.08f, UsualTrick = 0.05f;

    /// <summary>What any trick takes from a great boss who stands open, beside half of what it takes otherwise.</summary>
    private const float TrickIntoOpening = 0.055f;

    /// <summary>The power of a trick's strength that is felt there: a stronger one always takes more, but not as much more.</summary>
    private const float FeltOfTrick = 0.25f;

    /// <summary>The share of a great boss's full health that a usual card takes which strikes it while it stands open.</summary>
    private const float CardIntoOpening = 0.065f;

    /// <summary>How much harder plain blows strike a foe that stands open while no striker is there to do it: fights are not to drag on.</summary>
    private const float HelpsOut = 3;

    [Authored] private float _damageMultiplier = 1;

    /// <summary>Seconds before the hit, at the caster's pace, so that it fits the swing.</summary>
    [Authored] private float _damageDelay;

    /// <summary>The clique whose damage it is. Left out, it is the caster's own.</summary>
    [Authored] private ElementalType? _damageType;

    /// <summary>How much stronger each further hit of the same cast is than the one before.</summary>
    [Authored] private float _consecutiveHitMultiplier = -0.1f;

    /// <summary>Blows from behind are more likely to be critical.</summary>
    [Authored] private bool _useBackWeakSpot;

    /// <summary>Opening angle of the cone behind the target that counts as its back, in degrees.</summary>
    [Authored] private float _weakspotConeAngle = 90;
    [Authored] private float _weakspotExtraCritChance = 1;
    /// <summary>
    /// For great tricks: all that it takes is shared out among whoever it strikes, but never by more than this. It is as hard on everybody as cards
    /// are on foes who stand open. 0 for all else.
    /// </summary>
    [Authored(Min = 0)] private int _sharedBy;
    [Authored] private StatusEffectConfig? _statusEffect;
    [Authored] private AbilityVisualEffectConfig? _hitEffect;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IConfigService _configService = null!;

    [Inject("offGuard")] private readonly StatusEffectConfig _offGuard = null!;

    private int _consecutiveHits;
    private float _unaskedBonus;

    /// <summary>What each foe gets of a great trick that is under way.</summary>
    private Dictionary<BaseStats, float>? _shares;

    public override ModuleLimitation Limitation => ModuleLimitation.CharacterSpecific;
    public float DamageMultplier => _damageMultiplier;
    public override StatusEffectConfig? Leaves => _statusEffect;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        if (ability.Type.IsUsualCard()) Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(config => _unaskedBonus = config.UnaskedBonus));
        Keep(ability.ObserveFiring.Where(static firing => firing).Subscribe(_ => (_consecutiveHits, _shares) = (0, null)));
    }

    public override void Activate(BaseStats[] targets) => Strike(targets).Detach();

    public override float SecondsTo(BaseStats foe) => _damageDelay;

    internal override float HarmTo(BaseStats target) => FitToLeader(target, UnaskedFactor(target) * UnfitHarmTo(target));

    internal override float LeastHarmTo(BaseStats target, int before) =>
        FitToLeader(target, Caster.WeakestHit * UnaskedFactor(target) * UnfitHarmTo(target)
            * MathF.Pow(MathF.Min(1, 1 + _consecutiveHitMultiplier), before));

    /// <summary>A caster who is interrupted during the delay still hits, at once.</summary>
    private async Task Strike(BaseStats[] targets)
    {
        var work = Begin();
        try
        {
            await WaitAtOwnPace(_damageDelay, work);
            foreach (var target in GreatBlows.WorstOffFirst(targets))
                if (!IsDestroyed && target.Exists()) Hit(target);
        }
        finally
        {
            work.End();
        }
    }

    private void Hit(BaseStats target)
    {
        float multiplier = (float)(_damageMultiplier * Math.Pow(1 + _consecutiveHitMultiplier, _consecutiveHits++));
        float? weakness = GreatBlows.WeaknessTo(BaseAbility, target);
        bool isShared = _sharedBy > 0, usesOpening = weakness != null && BaseAbility.Type != AbilityType.BasicAttack;
        bool helpsOut = weakness != null && !usesOpening && !target.Faces(CharacterRole.DPS);
        var leader = EnemyConfig.Of(target) is { LeadsFight: true } config ? config : null;
        if (isShared) multiplier *= weakness == null ? ShareOf(target) * OffGuard(target)
            : MathF.Max(ShareOf(target), (leader == null ? weakness.Value : 1) / _sharedBy);
        else if (usesOpening) multiplier *= weakness!.Value;
        else if (helpsOut) multiplier *= HelpsOut;
        else multiplier *= UnaskedFactor(target);
        GreatBlows.BreakShield(target, BaseAbility);
        float extraCritChance = isShared || usesOpening || helpsOut ? 1 : IsOpenFromBehind(target) ? _weakspotExtraCritChance : 0;
        bool isAnnounced = GreatBlows.IsAnnounced(BaseAbility);
        var attack = Caster.GenerateAttack(multiplier, extraCritChance, isForeseen: isAnnounced);
        attack.IsUnannounced = !isAnnounced;
        attack.HitsOpening = weakness != null && _damageMultiplier >= 1; // as the cards have said
        attack.IsDoubled = usesOpening && (!isShared || leader != null) && weakness > 1;
        attack.IgnoreEvasion = isShared || Stuns && GreatBlows.WindsUp(target); // it was promised that this stops the blow
        attack.DamageType = _damageType ?? Caster.Type;
        if (leader != null && !attack.Missed)
        {
            float factor = target.ElementFactor(attack.DamageType);
            if (isShared) attack.Delta = -(weakness ?? 1) * FitToLeader(target, -attack.Delta * factor, isOpen: weakness != null) / factor;
            else if (attack.HitsOpening && usesOpening && leader.IsBoss)
                attack.Delta = -weakness!.Value * GreatBlows.Deepen(target, -attack.Delta * factor / weakness.Value, CardIntoOpening) / factor;
            else if (BaseAbility.Type.IsUsualCard()) attack.Delta *= target.Endurance; // as much as the card says
        }
        (attack.Ability, attack.AbilityType) = (BaseAbility, BaseAbility.Type);
        attack.Delta = GreatBlows.WearDownShield(target, attack.Delta);
        attack.TriggerCombo = BaseAbility.BaseModule.CanTriggerCombo;
        attack.SetAppliedStatusEffect(this, _statusEffect);
        var change = target.ModifyHealth(attack);
        AbilitySource.OnHit(change);
        if (change is not { Dodged: false }) return;
        if (usesOpening) SendBack(target);
        float size = change.CardForce > 0 ? float.Lerp(LightestCard, HeaviestCard, change.CardForce) : 1;
        _hitEffect.Show(AbilitySource.Transform, target, _hitEffect?.OrientationType ?? default, NoBoneOffset, size);
    }

    private void SendBack(BaseStats foe)
    {
        var (from, to) = (AbilitySource.Transform.Position, foe.Transform.Position);
        Push.Launch(foe, to + StepBack * (to - from).SafeNormalise(), duration: 0.2f);
    }

    /// <summary>What it does to this foe, if that leads the fight and this is a great trick. Fireworks share it out among their rockets.</summary>
    /// <param name="harm">Before defence.</param>
    private float FitToLeader(BaseStats target, float harm, bool isOpen = false)
    {
        if (_sharedBy == 0 || EnemyConfig.Of(target) is not { LeadsFight: true } leader) return harm;
        float all = GreatBlows.HarmToTakeAll(target);
        if (BaseAbility.BaseModule is AbilityMultiCastBaseModule several) all /= several.CastAmount;
        float share = (leader.IsBoss ? TrickOfGreatBoss : TrickOfLeader) * MathF.Pow(harm / (UsualTrick * all), FeltOfTrick);
        return all * (isOpen && leader.IsBoss ? share / 2 + TrickIntoOpening : share);
    }

    private float UnfitHarmTo(BaseStats target) => (_sharedBy > 0 ? ShareOut(target).GetValueOrDefault(target) : 1) * WholeHarmTo(target);

    private float WholeHarmTo(BaseStats target) => _damageMultiplier * (Caster.GetStatValue(Stat.Attack) + Caster.GetStatValue(Stat.DamageBonus))
        * target.ElementFactor(_damageType ?? Caster.Type);

    /// <summary>All shares are settled by the first hit, so that nobody gets more for being hit last.</summary>
    private float ShareOf(BaseStats target)
    {
        _shares ??= ShareOut(target);
        return _shares.GetValueOrDefault(target, 1f / _sharedBy);
    }

    private Dictionary<BaseStats, float> ShareOut(BaseStats target) =>
        GreatBlows.ShareOut(BaseAbility, target, _sharedBy, foe => Caster.WeakestHit * WholeHarmTo(foe), _combatService);

    /// <summary>By how much everything hurts this foe more while it stands open.</summary>
    private float OffGuard(BaseStats target)
    {
        float defence = 100 + target.GetStatValue(Stat.Defense);
        return defence / (defence + _offGuard.Modifier);
    }

    private float UnaskedFactor(BaseStats target) => GreatBlows.FindOpening(target) == null ? 1 + _unaskedBonus : 1;

    private bool IsOpenFromBehind(BaseStats target)
    {
        if (!_useBackWeakSpot) return false;
        var way = (target.Transform.Position - AbilitySource.Transform.Position).SafeNormalise();
        return Vector3.Dot(target.Transform.Forward, way) >= MathF.Cos(_weakspotConeAngle * MathUtils.Degrees2Radians / 2);
    }
}
