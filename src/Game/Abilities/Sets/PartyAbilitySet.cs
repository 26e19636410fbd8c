/*
 * Holds a party's potions and its summon as instances in the inherited set, which counts, updates
 * and destroys them. Swapping either gives up the old instances before the new assets are added. A
 * cast asked for through TryAbility passes the inherited checks and then CanCast here, which adds
 * the party's own reasons to refuse. Subscriptions made on creation supply what the other methods
 * read: whether abilities are disabled, how long potions cool down, and when the summon was last
 * cast.
 */
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Potions;

namespace Talvik.Abilities;

/// <summary>Casts a party's potions and its summon, as long as one member lives.</summary>
public sealed class PartyAbilitySet : AbstractAbilitySet
{
    /// <summary>Seconds of a fight that a summon has to see, or its charge comes back.</summary>
    private const float WorthTheCall = 4;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    private readonly Event<Ability> _refused = new();
    private readonly Timer _potionsCooldownTimer = new();
    private PartyFormation? _partyFormation;
    private Ability? _summonAbilityInstance;
    private float _potionsCooldown;
    /// <summary>
    /// Before the first summon the time since it is infinite, so the end of an encounter recharges
    /// nothing.
    /// </summary>
    private double _summonedAt = double.NegativeInfinity;

    /// <summary>The ability sets of the party's members.</summary>
    public IReadOnlyList<AbilitySet> ChildAbilitySets =>
        [.. Characters.Select(static character => character.AbilitySet).OfType<AbilitySet>()];

    public Character[] Characters => Party?.Members ?? [];
    public Party? Party => ComponentCache.GetCachedComponent<Party>();

    /// <summary>One for each potion that the party carries.</summary>
    public IReadOnlyList<Ability> PotionAbilities { get; private set; } = [];

    /// <summary>Each potion or summon that the player has pressed in vain.</summary>
    public Observable<Ability> ObserveRefused => _refused;

    /// <summary>The cooldown that all potions share.</summary>
    public Timer PotionsCooldownTimer => _potionsCooldownTimer;

    /// <summary>
    /// Looked up on first use and then kept. While no formation is found, the set's own transform
    /// serves and the next call searches again.
    /// </summary>
    public override Transform AbilitySetTransform =>
        (_partyFormation ??= Object.GetBelow<PartyFormation>(withInactive: true))?.Transform ?? Transform;

    /// <summary>Replaces the party's summon; none removes it.</summary>
    public Ability? SetSummon(Ability? asset)
    {
        if (_summonAbilityInstance != null) RemoveAbility(_summonAbilityInstance);
        return _summonAbilityInstance = asset == null ? null : AddAbility(asset);
    }

    public IReadOnlyList<Ability> SetPotionAbilities(IEnumerable<Ability> assets)
    {
        // An asset listed twice yields one instance twice, with two references. Removing once per
        // entry therefore brings the count back to zero.
        foreach (var instance in PotionAbilities) RemoveAbility(instance);
        return PotionAbilities = [.. assets.Select(AddAbility)];
    }

    public void Refuse(Ability pressed) => _refused.Publish(pressed);

    public void TriggerPotionCooldown() => _potionsCooldownTimer.StartTimer(_potionsCooldown);

    public void ClearPotionsCooldown() => _potionsCooldownTimer.Clear();

    public override AbilityAvailabilityState CanCast(Ability instance)
    {
        if (_cutsceneService.IsCutsceneActive || !Holds(instance)) return AbilityAvailabilityState.CannotCastOther;
        // Concerns the summon alone: potions can still be drunk once the fight is decided.
        if (instance == _summonAbilityInstance && _combatService.IsDecided) return AbilityAvailabilityState.CannotCastOther;
        if (AbilitiesDisabled) return AbilityAvailabilityState.AbilityDisabled;
        return IsCasting() ? AbilityAvailabilityState.ThisAbilityIsCasting : instance.AbilityAvailabilityState;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Keep(_partyService.ObservePlayerCharactersDead.Subscribe(dead => AbilitiesDisabled = dead));
        Keep(_configService.ObserveConfig<PotionsConfig>().Subscribe(config => _potionsCooldown = config.PotionsCooldown));
        // The time is taken when the cast begins, not when it fires. The field is read at each
        // cast, so a summon set later is followed too.
        Keep(AbilityCastSuccess.Where(cast => cast == _summonAbilityInstance).Subscribe(_ => _summonedAt = GameTime.Seconds));
        // Cast at 100 s, a summon is recharged if the encounter completes at 103 s, but not at 104
        // s.
        Keep(_encounterService.ObserveEventComplete.Where(over => over && GameTime.Seconds - _summonedAt < WorthTheCall)
            .Subscribe(_ => _summonAbilityInstance?.Recharge()));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        _potionsCooldownTimer.Update(1);
    }
}
