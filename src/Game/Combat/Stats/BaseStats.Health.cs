using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;

namespace Talvik.Stats;

public sealed partial class BaseStats
{
    /// <summary>The share of health below which a hero needs help.</summary>
    public const float LowHealth = 0.5f;

    /// <summary>Share of the full health from which on a hit is great.</summary>
    internal const float GreatHit = 0.2f;

    /// <summary>The share above a limit at which health has come down to it.</summary>
    private const float Rounding = 0.001f;

    private readonly CurrentValue<float> _health = new(0), _shield = new(0), _alertnessProgress = new(0);
    private readonly CurrentValue<int> _attackBlocks = new(0);
    private readonly CurrentValue<Unit> _onResurrected = new(Unit.Default);
    private readonly Event<HealthChangedEvent> _onHealthChanged = new();
    private readonly Endurance _endurance = new();
    private readonly FairPieces _pieces = new();
    private readonly CurrentValue<Unit> _regenTick = new(Unit.Default);
    private float _lastMaxHealth;

    /// <summary>The cast of a foe that struck last, and the share of full health that its parts would have taken.</summary>
    private (Ability Blow, double BegunAt) _partsOf;
    private float _inParts;

    /// <summary>The share of full health that was left as that cast struck first.</summary>
    private float _leftBefore;

    public float Health => _health.Value;
    public float Shield => _shield.Value;

    /// <summary>Plain hits that will bounce off.</summary>
    public int AttackBlocks => _attackBlocks.Value;
    public float Alertness => _alertnessProgress.Value;

    public Observable<float> ObserveHealth => _health;
    public Observable<Unit> OnRegenTick => _regenTick;
    public Observable<float> ObserveShield => _shield;
    public Observable<int> ObserveAttackBlocks => _attackBlocks;
    public Observable<float> ObserveAlertness => _alertnessProgress;

    /// <summary>Damage is still computed and published, but health stays as it is.</summary>
    public bool IgnoreDamage { get; set; }
    public bool IgnoreHeal { get; set; }

    /// <summary>The share of its full health that plain blows leave it. Any card takes that, all at once.</summary>
    public float LeftToCards { get; set; }

    /// <summary>
    /// How many times its usual health a great boss has in this fight. What players read is told without that: the same card would seem to hit
    /// ten times as hard there.
    /// </summary>
    public float Endurance { get; set; } = 1;

    /// <summary>When it was left with no more than that, in seconds of the game's clock. What was played before does not fell it.</summary>
    public double AwaitsCardSince { get; set; } = double.NegativeInfinity;

    /// <summary>A card that leaves it less than this share of its full health takes all of it.</summary>
    public float FallsToCardsAt { get; set; }

    /// <summary>The share of its full health that all else leaves to a card which is on its way to it, or could be.</summary>
    public float KeptForCard { get; set; }

    /// <summary>By how much harder than usual it is struck by whatever is no card.</summary>
    public float Frailty { get; set; } = 1;

    /// <summary>The share of its full health that the next plain blow takes beside its own.</summary>
    public float Wear { get; set; }

    /// <summary>What has set this foe off, and when it was pressed. It was ready for that, so nothing of it gets through.</summary>
    private (Ability Card, double BegunAt)? _expected;

    /// <summary>Players were told of something that begins at this point of its health, and have yet to see it.</summary>
    public bool OwesPart { get; set; }

    /// <summary>The share of its full health that no blow takes, however hard: something has to begin first.</summary>
    public float Held { get; set; }

    /// <summary>No blow takes any more of its health before something else has happened.</summary>
    public bool IsHeld => Held > 0 && HealthShare <= Held + Rounding;

    /// <summary>The share of its storm that players have yet to answer.</summary>
    public float StormLeft { get; set; }

    /// <summary>
    /// What is left of a shelter that no card breaks, as a share: only right answers do, or whatever has to happen first.
    /// </summary>
    public float Shelter => StormLeft > 0 ? StormLeft : IsHeld && LeftToCards > 0 ? 1 : 0;

    /// <summary>No card gets through. Players see that: they would strike it, and wonder. Things wait for their turn.</summary>
    public bool IsSheltered => !IsDead && Shelter > 0;

    /// <summary>No blow takes anything from it for now, whether players see that or not.</summary>
    public bool IsBeyondHarm => IsSheltered || (!IsDead && IsHeld && !IsThing);

    public bool LooksShielded => !IsDead && (Shield > 0 || IsSheltered);

    /// <summary>It has next to nothing left, and falls to any card.</summary>
    public bool AwaitsCard => !IsDead && Held == 0 && LeftToCards > 0 && HealthShare <= LeftToCards + Rounding;

    public bool IsDead => Health <= 0;

    /// <summary>Nobody has felled it: it has made an end by itself.</summary>
    public bool IsGoneByItself { get; private set; }

    /// <summary>It leaves with what is in it, unless somebody smashes it in time.</summary>
    public bool HoldsLoot { get; set; }

    /// <summary>It has left with that. There is nothing to cheer at then.</summary>
    public bool IsOffWithLoot => IsDead && IsGoneByItself && HoldsLoot;

    /// <summary>
    /// Somebody has to help a hero: half of the health is gone. Cards ask by it, whatever has happened before, so that the same picture always says
    /// the same.
    /// </summary>
    public bool NeedsHelp => !IsDead && HealthShare < LowHealth;

    /// <summary>It only stands there: nobody strikes it without being told to, and foes don't count it among their friends.</summary>
    public bool IsThing => GetStatValue(Stat.AutoAttackable) == 0;

    /// <summary>A thing whose moment is still to come. What goes off beside it does nothing to it: players would miss what they never saw.</summary>
    private bool IsOutOfReach => IsThing && GetStatValue(Stat.Untargetable) > 0;

    public bool IsIncapacitated => IsDead || GetStatValue(Stat.Stun) > 0;

    /// <summary>The outcome of every change of this fighter's health.</summary>
    public Observable<HealthChangedEvent> OnHealthChanged => _onHealthChanged;

    /// <summary>Signals each resurrection, and also once at subscription.</summary>
    public Observable<Unit> OnResurrected => _onResurrected;

    /// <summary>Told on changes only.</summary>
    public Observable<bool> ObserveIsDead() => _health.Select(static health => health <= 0).DistinctUntilChanged();

    public float GetCurrentHealth() => Health;

    /// <summary>The share of the full health that is left.</summary>
    public float HealthShare => Health / GetMaxHealth();

    public float GetMaxHealth() => GetStatValue(Stat.MaxHealth) * GetStatValue(Stat.MaxHealthMultiplier);

    public void SetHealth(float value) => _health.Value = value;

    /// <summary>Has this card do nothing to it, however long it is under way.</summary>
    internal void Expect(Ability card) => _expected = (card, card.BegunAt);

    internal bool Expects(Ability? card) => card != null && _expected == (card, card.BegunAt);

    public void ModifyShield(float change) => _shield.Value += change;

    public void ModifyAttackBlocks(int change) => _attackBlocks.Value += change;

    /// <summary>Knocks all of them off at once.</summary>
    public void BreakAttackBlocks() => _attackBlocks.Value = 0;

    /// <summary>The one way in which health changes.</summary>
    /// <returns>None when the fighter is dead and this brings nobody back.</returns>
    public HealthChangedEvent? ModifyHealth(HealthChangedSource change)
    {
        if (IsDead && !change.Resurrect) return null;
        float before = Health;
        var outcome = IsDead ? Revive(change) : change.Delta switch
        {
            > 0 => Heal(change),
            < 0 => Harm(change),
            _ => default,
        };
        bool landed = !change.Missed && !outcome.Dodged;
        var told = new HealthChangedEvent
        {
            Source = change,
            Target = this,
            Delta = outcome.Delta,
            UncappedDelta = outcome.UncappedDelta,
            Force = outcome.Force,
            Lost = MathF.Max(0, before - Health),
            Shielded = outcome.Shielded,
            IsGreatHit = -outcome.Delta >= GreatHit * GetMaxHealth(),
            StatusEffectAdded = landed
                ? StatusEffects?.AddStatusEffect(change.AppliedStatusEffectConfig, change.AppliedStatusEffectSource)
                : null,
            Dodged = outcome.Dodged,
            Blocked = outcome.Blocked,
            DamageTypeResult = outcome.ElementResult,
        };
        ClingAfter(told);
        _onHealthChanged.Publish(told);
        _combatService.HealthChanged(told);
        return told;
    }

    /// <summary>The share of full health that a great blow of this foe would take.</summary>
    /// <param name="harm">Before shield and defence.</param>
    /// <param name="shield">What is left of it by then.</param>
    /// <param name="seconds">Until it comes.</param>
    internal float ForeseeLoss(float harm, float shield, BaseStats foe, Ability blow, float seconds)
    {
        if (IsSparedFor(seconds)) return 0;
        float share = MathF.Max(0, harm - shield) * 100 / (GetStatValue(Stat.Defense) + 100) / GetMaxHealth();
        share = _combatService.Lighten(share, blow);
        return _endurance.Foresee(share, _combatService.GreatestBlowOf(foe), _combatService.Might, seconds, GreatBlows.IsOneOfTwo(foe));
    }

    /// <summary>The share of its attack that a hit of this fighter has at least.</summary>
    internal float WeakestHit => 1 - (_config?.AttackVariance ?? 0);

    /// <summary>Whether a card that strikes so hard would be the end of this foe.</summary>
    /// <param name="harm">Before defence.</param>
    internal bool FallsTo(float harm) => !IsDead && Held == 0 && !IsSheltered && !IsPlayer() && GetStatValue(Stat.Immortal) == 0
        && harm >= HarmToFell;

    /// <summary>The least that a card has to strike with to fell this foe, before defence.</summary>
    internal float HarmToFell =>
        MathF.Max(0, Health - MathF.Max(LeftToCards, FallsToCardsAt) * GetMaxHealth()) * (GetStatValue(Stat.Defense) + 100) / 100;

    /// <summary>Rolls an attack's variance, critical hit and accuracy. The caller adds clique and ability type.</summary>
    /// <param name="damageMultiplier">Below 0 it heals, and cannot miss.</param>
    /// <param name="isForeseen">It takes what was told of it, whatever the variance.</param>
    public HealthChangedSource GenerateAttack(float damageMultiplier, float extraCritChance = 0, bool isForeseen = false)
    {
        float variance = isForeseen ? 0 : _config?.AttackVariance ?? 0;
        float amount = GetStatValue(Stat.Attack) * GameRandom.Between(1 - variance, 1 + variance) + GetStatValue(Stat.DamageBonus);
        bool crit = GameRandom.Between(0, 1) < GetStatValue(Stat.CritChance) + extraCritChance;
        if (crit) amount *= GetStatValue(Stat.CritRate);
        bool missed = damageMultiplier >= 0 && GameRandom.Between(0, 1) > (_config?.BaseAccuracy ?? 1);
        return new HealthChangedSource(this, missed ? 0 : -amount * damageMultiplier) { Crit = crit, Missed = missed };
    }

    private Outcome Revive(HealthChangedSource change)
    {
        float delta = Cap(change.Delta);
        _health.Value += delta;
        _onResurrected.Publish(Unit.Default);
        return new Outcome { Delta = delta };
    }

    private Outcome Heal(HealthChangedSource change)
    {
        if (IgnoreHeal) return default;
        float delta = Cap(change.Delta);
        _health.Value += delta;
        _combatService.ApplyHealThreat(change);
        return new Outcome { Delta = delta, UncappedDelta = change.Delta };
    }

    /// <summary>
    /// A blow that is dodged, or cannot wound, has still spent the shield. What the last foe had under way when it fell reaches nobody any
    /// more. Whatever a foe is held by takes all of a blow, like a shield, and is told like one.
    /// </summary>
    private Outcome Harm(HealthChangedSource change)
    {
        var foe = FindFoe(change);
        if (IsOutOfReach && change.Maker != this) return default;
        if (Expects(change.Ability)) return new Outcome { Shielded = -change.Delta, Dodged = true, Blocked = true };
        if (foe != null && (_combatService.HoldsStill || (foe.IsDead && !_combatService.AliveEnemies.Any()))) return default;
        if (AttackBlocks > 0 && change.AbilityType == AbilityType.BasicAttack)
        {
            _attackBlocks.Value--;
            return new Outcome { Blocked = true };
        }
        float remaining = MathF.Min(0, change.Delta + Shield);
        float shield = MathF.Max(0, Shield + change.Delta);
        if (shield != Shield) _shield.Value = shield;
        if (GetStatValue(Stat.Immortal) != 0) return default;

        float modified = remaining * ElementFactor(change.DamageType);
        if (MayDodge(change, -modified) && GameRandom.Between(float.Epsilon, 1) <= (_config?.BaseEvasion ?? 0))
            return new Outcome { Dodged = true };
        var result = MathF.Abs(modified).CompareTo(MathF.Abs(remaining)) switch
        {
            > 0 => DamageTypeResult.Effective,
            < 0 => DamageTypeResult.Ineffective,
            _ => DamageTypeResult.None,
        };
        if (!change.IgnoreDefence) modified *= 100 / (GetStatValue(Stat.Defense) + 100);
        if (change.ComesByItself) modified *= Frailty;
        if (change.AbilityType == AbilityType.BasicAttack && modified < 0)
        {
            modified -= Wear * GetMaxHealth();
            Wear = 0;
        }
        if (foe != null)
        {
            float share = LightenPart(-modified / GetMaxHealth(), change.Ability);
            share = change.IsUnannounced ? _endurance.TakeUnannounced(_combatService.Insistence * share, _combatService.Wearing, IsIncapacitated)
                : _endurance.Take(change, share, _combatService.GreatestBlowOf(foe), _combatService.Might, GreatBlows.IsOneOfTwo(foe));
            if (!change.IsUnannounced && !IgnoreDamage)
            {
                bool isTaken = share > 0 && IsTakenBy(change.Ability);
                share = _combatService.LeaveStanding(this, isTaken ? HealthShare : share, !isTaken && IsSparedBy(foe, change.Ability));
            }
            modified = -GetMaxHealth() * share;
        }
        if (IsHeld && !change.IsCertain) return new Outcome { Shielded = -modified };
        if (LeftToCards > 0 && change is { IsOfCard: true, IsCertain: false, Ability: { } card })
            modified = -GetMaxHealth() * _pieces.Take(card, -modified / GetMaxHealth());
        float force = -modified, shielded = remaining < 0 ? (remaining - change.Delta) * modified / remaining : 0;
        float delta = Cap(modified), taken = LeaveRest(delta, change);
        IsGoneByItself = change.Maker == this && Health + taken <= 0; // who sees it fall asks why
        if (!IgnoreDamage) _health.Value += taken;
        (delta, modified) = (MathF.Min(delta, taken), MathF.Min(modified, taken)); // whoever falls to a card has lost all that they had
        if (EnemyConfig.Of(this) is { LeadsFight: true }) modified = taken;
        return new Outcome { Delta = delta, UncappedDelta = modified, Force = force, Shielded = shielded, ElementResult = result };
    }

    /// <summary>
    /// Whether no blow of this foe fells them, with all its parts together: one miss at a great boss ends it only for who was badly hurt before.
    /// </summary>
    internal bool IsSparedBy(BaseStats foe, Ability? blow) => EnemyConfig.Of(foe) is { IsBoss: true }
        && (blow != null && _partsOf == (blow, blow.BegunAt) ? _leftBefore : HealthShare) >= CombatService.BadlyHurt;

    internal bool IsTakenBy(Ability? blow) => _combatService.IsTaken(this, blow);

    /// <summary>A blow that is lighter than others is so with all its parts together, as players were shown.</summary>
    private float LightenPart(float share, Ability? blow)
    {
        if (blow == null) return share;
        if (_partsOf != (blow, blow.BegunAt)) (_partsOf, _inParts, _leftBefore) = ((blow, blow.BegunAt), 0, HealthShare);
        float before = _combatService.Lighten(_inParts, blow);
        _inParts += share;
        return _combatService.Lighten(_inParts, blow) - before;
    }

    /// <summary>
    /// Nobody who stands open dodges a card: players have earned that hit. Nor does anybody who would fall to it, by this hit or by all of
    /// them together.
    /// </summary>
    private bool MayDodge(HealthChangedSource change, float harm) => !change.IgnoreEvasion && (change.AbilityType?.IsCard() != true
        || (!change.HitsOpening && GreatBlows.FindOpening(this) == null && !FallsTo(harm)
            && (change.Ability == null || !Finish.Fells(change.Ability, this))));

    private float LeaveRest(float harm, HealthChangedSource change)
    {
        bool leavesRest = change.ComesByItself || change.Ability?.BegunAt <= AwaitsCardSince;
        float rest = MathF.Max(LeftToCards, leavesRest ? KeptForCard : change.IsOfCard ? FallsToCardsAt : 0) * GetMaxHealth();
        if (Health + harm < rest) harm = leavesRest ? MathF.Min(0, rest - Health) : -Health;
        return change.IsCertain ? harm : MathF.Max(harm, MathF.Min(0, Held * GetMaxHealth() - Health));
    }

    /// <summary>The foe who harms this hero, if it is one.</summary>
    private BaseStats? FindFoe(HealthChangedSource change) =>
        change.Maker is { } maker && maker != this && IsPlayer() && !maker.IsPlayer() ? maker : null;

    internal float ElementFactor(ElementalType? element) => element == null || Type == null ? 1 : element.GetModifierAgainst([Type]);

    /// <summary>Limits a change so that health stays between 0 and max health.</summary>
    private float Cap(float change) => MathF.Max(-Health, MathF.Min(GetMaxHealth() - Health, change));

    private void FollowHealth()
    {
        _lastMaxHealth = GetStatValue(Stat.MaxHealth);
        if (_config != null) _health.Value = GetMaxHealth();
        Keep(ObservableStatValue(Stat.MaxHealth).Subscribe(FollowMaxHealth));
        Keep(ObservableStatValue(Stat.MaxHealthMultiplier).Subscribe(_ => FollowMaxHealth(_lastMaxHealth)));
        Keep(new StatPulse(this, Stat.HealthRegen, _configService, Regenerate));
        Keep(new StatPulse(this, Stat.Dot, _configService, Suffer));
    }

    /// <summary>Raising max health adds the same amount to current health; lowering it caps current health.</summary>
    private void FollowMaxHealth(float maxHealth)
    {
        float rise = IsDead ? 0 : MathF.Max(0, maxHealth - _lastMaxHealth);
        _lastMaxHealth = maxHealth;
        _health.Value = MathF.Min(GetMaxHealth(), Health + rise);
    }

    private void Regenerate()
    {
        ModifyHealth(new HealthChangedSource(this, GetStatValue(Stat.HealthRegen)) { IgnoreEvasion = true, IgnoreDefence = true });
        _regenTick.Publish(Unit.Default);
    }

    private void Suffer() => ModifyHealth(new HealthChangedSource(this, -GetStatValue(Stat.Dot))
    {
        IgnoreEvasion = true,
        IgnoreDefence = true,
        StatusEffect = _modifiableStats[Stat.Dot].StatusEffect,
    });

    private readonly record struct Outcome(
        float Delta, float UncappedDelta, float Force, float Shielded, bool Dodged, bool Blocked, DamageTypeResult ElementResult);
}
