using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Allegiance;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.Summons;

namespace Talvik.Parties;

/// <summary>A group of heroes in the scene, with all that they share: their mana, their potions and their summon.</summary>
public sealed class Party : Behaviour
{
    /// <summary>The share of their health below which heroes had better rest.</summary>
    private const float BadlyHurt = 0.5f;

    /// <summary>
    /// After a fight whoever has less health gets half of what is missing to this share: so no healing is wasted, however late it comes.
    /// </summary>
    private const float Rested = 0.6f;

    /// <summary>The share of health with which the fallen get up after a fight: the next one has to be fought around them.</summary>
    private const float GetsUp = 0.15f;

    /// <summary>The share of mana that each fight begins with at least.</summary>
    private const float RestedMana = 0.65f;

    /// <summary>The share of their mana that a revive gives back.</summary>
    private const float RevivedMana = 0.5f;

    /// <summary>Seconds for which nothing hurts a squad that was revived.</summary>
    private const float Respite = 6;

    [Authored(Required = true)] private Character _characterTemplate = null!;

    /// <summary>The party's potions and summon. Left out, it is the set on this object.</summary>
    [Authored] private PartyAbilitySet? _partyAbilitySet;

    /// <summary>The party's formation. Left out, it is the one below this object.</summary>
    [Authored] private PartyFormation? _formation;

    /// <summary>Whether this is the player's party.</summary>
    [Authored] private bool _isLocalPlayer;
    [Authored(Required = true)] private AbstractPartySpawnLogic _spawnLogic = null!;
    [Authored(Required = true)] private SceneObject _spawnedCharactersParent = null!;

    /// <summary>Offset between the members when they first appear.</summary>
    [Authored] private Vector3 _spawnOffset;

    /// <summary>Appears once with the player's party.</summary>
    [Authored] private Template? _combatCircleTemplate;

    /// <summary>The side that every member takes on joining.</summary>
    [Authored] private AllegianceGroup? _allegianceGroupOverride;

    /// <summary>Seen on each hero who gets their breath back after a fight.</summary>
    [Authored] private AbilityVisualEffect? _restEffect;

    public float MaxMana = 10000;

    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly SummonService _summonService = null!;
    [Inject] private readonly PotionsService _potionsService = null!;

    private readonly CurrentValue<string> _partyName = new("");
    private readonly CurrentValue<Character[]> _members = new([]);
    private readonly CurrentValue<float> _mana = new(0);
    private readonly CurrentValue<Ability?> _summonAbilityInstance = new(null);
    private readonly CurrentValue<IReadOnlyList<Ability>?> _potionAbilityInstances = new(null);
    private ModifibleStat _maxMana = null!;
    private bool _initialised;

    /// <summary>The members, in the order in which they were asked for.</summary>
    public Character[] Members => _members.Value;
    public Observable<Character[]> ObserveMembers() => _members;

    /// <summary>The members from front to back, as their formation takes them: tanks first, and last whoever strikes from afar.</summary>
    public Character[] Ranks { get; private set; } = [];

    /// <summary>Somebody lies on the floor.</summary>
    public bool HasFallen => Array.Exists(Members, static member => member.Stats.IsDead);

    /// <summary>Who would bear least in the next fight, if anybody had better rest before it.</summary>
    public Character? NeedsRest => Members.Where(static member => member.Stats.HealthShare < BadlyHurt)
        .MinBy(static member => member.Stats.HealthShare);

    /// <summary>Whose supercharge lacks most, if anybody's is not full: to others it would be worth next to nothing.</summary>
    public Character? NextCharged => Members.Where(static member => member.AbilitySet.Supercharge?.ChargeModule.IsDone == false)
        .MinBy(static member => member.AbilitySet.Supercharge!.ChargeModule.Progress);

    public float Mana => _mana.Value;

    /// <summary>What the casts under way will cost when they fire.</summary>
    public float PromisedMana
    {
        get
        {
            float sum = 0;
            foreach (var member in Members) sum += member.AbilitySet.PromisedMana;
            return sum;
        }
    }

    /// <summary>What a press can have: all but what the casts under way will cost.</summary>
    public Observable<float> ObserveFreeMana() =>
        _mana.CombineLatest(Observable.EveryUpdate().Prepend(Unit.Default), (mana, _) => mana - PromisedMana).DistinctUntilChanged();

    public float MaxManaValue => _maxMana.Value;
    public Observable<float> ObserveMaxMana => _maxMana.ObserveValue;

    public string PartyName => _partyName.Value;
    public Observable<string> ObservePartyName() => _partyName;

    public bool IsLocalPlayer => _isLocalPlayer;
    public PartyAbilitySet PartyAbilitySet => _partyAbilitySet!;
    public PartyFormation Formation => _formation!;

    public Ability? PartySummonAbility => _summonAbilityInstance.Value;
    public Observable<Ability?> ObservePartySummonAbility() => _summonAbilityInstance;

    /// <summary>One for each potion that the party carries.</summary>
    public IReadOnlyList<Ability>? PotionAbilitiesValue => _potionAbilityInstances.Value;
    public Observable<IReadOnlyList<Ability>?> ObservePotionAbilities() => _potionAbilityInstances;

    /// <summary>Spends or restores mana. There is no lower limit: callers check first that there is enough.</summary>
    public void ModifyMana(float change) => _mana.Value = MathF.Min(MaxManaValue, Mana + change);

    /// <summary>Has it be enough for this card, beside what the casts under way will cost.</summary>
    internal void BringMana(Ability card) =>
        _mana.Value = MathF.Max(Mana, MathF.Min(MaxManaValue, MathF.Ceiling(card.ManaCost + PromisedMana)));

    public void SetPartyName(string name)
    {
        if (name != PartyName) _partyName.Value = name;
    }

    /// <summary>Everybody who still stands jumps for joy, one after the other, and walks on after that.</summary>
    public void Cheer(bool atLength)
    {
        foreach (var member in Members) member.Movement.Cheer(atLength);
    }

    /// <summary>Nobody goes anywhere for so many seconds. One of them hangs their head.</summary>
    public void Mope(float seconds)
    {
        foreach (var member in Members) member.Movement.LockMovement(seconds);
        Array.Find(Members, static member => !member.Stats.IsDead)?.Movement.Mope();
    }

    /// <summary>
    /// From one picture to the next everybody has a place of their own beside or behind somebody who falls, until the squad walks on: so the player
    /// sees the fall, and faces. Whoever has felled them stands right beside them. Heroes who have fallen lie aside, and get up in their place.
    /// </summary>
    /// <param name="ahead">Where the player looks, on the floor.</param>
    public void GatherAround(BaseStats fallen, Vector2 ahead, BaseStats? winner = null)
    {
        var middle = fallen.Transform.Position;
        float radius = fallen.ComponentCache.GetCachedComponent<CharacterMovement>()!.Radius;
        var seen = middle - (radius + Gathering.Distance) * ahead.ToVector3XZ();
        var heroes = Members.OrderByDescending(AngleOf).ToArray();
        var places = Gathering.Around(middle, radius, heroes.Length, ahead);
        int lying = 0;
        for (int i = 0; i < heroes.Length; i++)
        {
            heroes[i].Gathers = (places[i], seen);
            var place = heroes[i].Stats.IsDead ? Gathering.Aside(middle, radius, lying++, ahead) : places[i];
            heroes[i].Movement.WarpTo(place);
            heroes[i].Transform.Rotation = Angles.LookRotation(seen - place, Vector3.UnitY);
        }

        // From straight behind, to the left: so most of them hardly move.
        float AngleOf(Character member)
        {
            var way = (member.Transform.Position - middle).ToVector2XZ();
            float angle = MathF.Atan2(ahead.X * way.Y - ahead.Y * way.X, Vector2.Dot(ahead, way));
            return member.Stats == winner ? MathF.CopySign(MathF.PI, angle) : angle;
        }
    }

    /// <summary>Everybody goes to their usual place and looks at something there, until the squad walks on.</summary>
    public void LookAt(Vector3 thing)
    {
        foreach (var member in Members) member.Gathers = (GetPartyMemberPosition(member).Position, thing);
    }

    public void WalkOn()
    {
        foreach (var member in Members) member.Gathers = null;
    }

    /// <summary>
    /// Everybody gets up and is well, with mana for the first answers: the fight is theirs to win again, and not won already. What foes had under way
    /// hurts nobody: players have paid for this, and need time to look.
    /// </summary>
    public void Revive()
    {
        foreach (var member in Members)
        {
            Heal(member.Stats, share: 1);
            member.Stats.Spare(Respite);
        }
        TakeStock();
        ReadyAll();
        _mana.Value = RevivedMana * MaxManaValue;
    }

    /// <summary>How everybody is now decides how hard the next fight looks.</summary>
    public void TakeStock()
    {
        foreach (var member in Members) member.TakeStock();
    }

    /// <summary>Now everybody could play their card: what comes next is to depend on none that was spent before.</summary>
    public void ReadyAll()
    {
        foreach (var member in Members) member.AbilitySet.UsualCard?.Recharge();
        _mana.Value = MaxManaValue;
    }

    /// <summary>
    /// After a fight everybody is on their feet again, and the next one begins afresh: with all cards, and with health and mana for the
    /// first answers. Who had fallen has less of that.
    /// </summary>
    public void CatchBreath()
    {
        foreach (var member in Members)
        {
            float missing = Rested - member.Stats.HealthShare;
            if (missing > 0)
            {
                Heal(member.Stats, member.Stats.IsDead ? GetsUp : missing / 2, isRest: true);
                ShowRest(member);
            }
            member.AbilitySet.UsualCard?.Recharge();
        }
        _mana.Value = MathF.Max(Mana, RestedMana * MaxManaValue);
    }

    /// <summary>In the middle of a fight everybody who stands and is hurt gets back this share of their health.</summary>
    internal void MendAll(float share)
    {
        foreach (var member in Members)
        {
            if (member.Stats.IsDead || member.Stats.HealthShare >= 1) continue;
            Heal(member.Stats, share);
            ShowRest(member);
        }
    }

    /// <summary>Everybody who stands gets a shield of this share of their health.</summary>
    internal void ShieldAll(float share)
    {
        foreach (var member in Members)
            if (!member.Stats.IsDead) member.Stats.ModifyShield(share * member.Stats.GetMaxHealth());
    }

    /// <summary>Where this member stands when the party is where it is.</summary>
    public PartyTransform GetPartyMemberPosition(Character character) =>
        Formation.GetPartyMemberPosition(Ranks, _partyService.PartyTransform, character);

    /// <summary>Makes these the members: present ones stay, others are removed or spawned.</summary>
    public void SetPartyCharacters(List<CharacterConfig> wanted)
    {
        var former = new List<Character>(Members);
        bool first = former.Count == 0;
        var members = new Character[wanted.Count];
        for (int i = 0; i < members.Length; i++)
        {
            int known = former.FindIndex(member => member.Config == wanted[i]);
            members[i] = known < 0 ? Spawn(wanted[i], i, first) : former[known];
            if (known >= 0) former.RemoveAt(known);
        }
        foreach (var member in former) member.Object.Destroy();
        if (_allegianceGroupOverride != null)
            foreach (var member in members)
                if (member.Object.Get<AssignedAllegiance>() is { } allegiance) allegiance.AllegianceGroup = _allegianceGroupOverride;
        Ranks = [.. members.OrderBy(static member => member.Config.Role != CharacterRole.Tank)
            .ThenBy(static member => member.Config.Attacks.FirstOrDefault()?.MaxRange ?? 0)];
        _members.Value = members;
    }

    protected override void OnCreated()
    {
        _partyAbilitySet ??= Object.Get<PartyAbilitySet>();
        _formation ??= Object.GetBelow<PartyFormation>(withInactive: true);
        Formation.IsPlayer = _isLocalPlayer;
        Keep(_summonService.ObservePlayerSummon.Subscribe(summon => _summonAbilityInstance.Value = PartyAbilitySet.SetSummon(summon)));
        Keep(_potionsService.ObservePotionSlots.Subscribe(slots =>
            _potionAbilityInstances.Value =
                PartyAbilitySet.SetPotionAbilities(slots.Select(static slot => slot.PotionItemDefinition?.Ability).OfType<Ability>())));
        FollowMana();
    }

    protected override void OnStarted()
    {
        Keep(_spawnLogic.ObserveDesiredCharacters().Subscribe(SetPartyCharacters));
        if (_isLocalPlayer) _combatCircleTemplate?.Root.Copy(Object);
        _initialised = true;
        _partyService.RegisterParty(this);
    }

    protected override void OnEnabled()
    {
        if (_initialised) _partyService.RegisterParty(this);
    }

    protected override void OnDisabled() => _partyService.UnregisterParty(this);

    /// <summary>Raising max mana adds the same amount to current mana; lowering it caps current mana.</summary>
    private void FollowMana()
    {
        _maxMana = new ModifibleStat(MaxMana, 0, MaxMana);
        _mana.Value = MaxMana;
        float previous = MaxManaValue;
        Keep(ObserveMaxMana.Subscribe(max =>
        {
            _mana.Value = MathF.Min(max, Mana + MathF.Max(max - previous, 0));
            previous = max;
        }));
    }

    internal static void Heal(BaseStats hero, float share, bool isRest = false) =>
        hero.ModifyHealth(
            new HealthChangedSource(hero, share * hero.GetMaxHealth()) { ThreatValue = 0, Resurrect = true, IsRest = isRest });

    private void ShowRest(Character member) => _restEffect?.Copy(member.Transform.Position, Quaternion.Identity).SetupVFX();

    private Character Spawn(CharacterConfig definition, int index, bool first)
    {
        var parent = _spawnedCharactersParent.Transform;
        var position = first ? parent.Position + _spawnOffset * index
            : Formation.GetPartyMemberPosition(Members, _partyService.PartyTransform, index).Position;
        var member = _characterTemplate.Copy(position, parent.Rotation, _spawnedCharactersParent);
        member.SetConfig(definition);
        member.Object.Name = $"{Object.Name}|{definition.Name}|{member.Object.Id}";
        member.SetOwningParty(this);
        if (_isLocalPlayer) member.FollowRoster();
        return member;
    }
}
