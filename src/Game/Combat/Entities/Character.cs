using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Common.Maths;
using Talvik.Common.Objects;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Cutscenes;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Entities;

/// <summary>
/// A hero in a party: becomes whom their definition describes, and casts what the player asks for. Controllers decide about the rest.
/// </summary>
public sealed partial class Character : Behaviour, IEntity
{
    /// <summary>Lights the player's own heroes.</summary>
    [Authored] private SceneObject? _spotLight;

    /// <summary>Status effects that are removed when a fight is won.</summary>
    [Authored] private StatusEffect[] _encounterCompleteRemovedEffects = [];

    /// <summary>The object under which the body is created. Left out, it is this object.</summary>
    [Authored] private SceneObject? _characterMeshParent;

    [Inject] private readonly BarkService _barkService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly SkillTreeService _skillTreeService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    private readonly CurrentValue<Party?> _owningParty = new(null);
    private readonly Event<BlowAnswer> _spared = new();
    private readonly Event<Character> _freed = new();
    private readonly Event<Ability> _late = new();
    private readonly CompositeDisposable _disposables = [];
    private BaseStats? _stats;
    private EntityTags _tags = null!;
    private EntityStatusEffects? _entityStatusEffects;
    private TargetTracker? _targetTracker;
    private SceneObject? _visuals;
    private PaceHold _showTimeHold = null!, _cutsceneHold = null!;
    private Guid? _encounterCooldownModifier;
    private bool _ignoreShowtime;

    public EntityComponentCache ComponentCache { get; private set; } = null!;
    public BaseStats Stats => _stats ??= Object.Get<BaseStats>()!;
    public CharacterConfig Config { get; private set; } = null!;
    public CharacterMovement Movement { get; private set; } = null!;
    public AbilitySet AbilitySet { get; private set; } = null!;
    public string ID => Config.Id;

    /// <summary>The great blow to whose maker the player has sent this hero, to cast there what stops it.</summary>
    public Ability? RunsToStop
    {
        get;
        set
        {
            field = value;
            Hurry();
        }
    }

    /// <summary>Something that the squad looks at, and the place to which this hero goes for it before they walk on.</summary>
    public (Vector3 Place, Vector3 Seen)? Gathers { get; set; }

    /// <summary>
    /// Whether the player has spent their card on anything that it did not ask to be kept for. Then no foe makes use of that: the next great blow
    /// that their role answers does not land before somebody could.
    /// </summary>
    public bool IsOwedAnswer { get; internal set; }

    /// <summary>The great blow for which a press on their card goes.</summary>
    public Ability? BlowToStop { get; internal set; }

    /// <summary>The foe whom a press on their card fells.</summary>
    public BaseStats? FoeToFinish { get; internal set; }

    /// <summary>
    /// What a press on their card does now, if they are free to do it. A plain blow that has just begun gives way, so it is no obstacle.
    /// </summary>
    public Ability? ReadyCard => !Stats.IsDead && !Stats.IsIncapacitated && RunsToStop == null
        && AbilitySet.Card is { State.Phase: AbilityPhase.Idle, IsAffordable: true } card ? card : null;

    /// <summary>
    /// Each time that their card is kept although the player has pressed it: somebody else has stopped the great blow for which they ran,
    /// a foe has only just begun to wait for such a press, or nothing hurts any foe now.
    /// </summary>
    public Observable<BlowAnswer> ObserveSpared => _spared;

    /// <summary>Each great blow that had just come down when the player pressed what would have stopped it.</summary>
    public Observable<Ability> ObserveLate => _late;

    /// <summary>Each time that a friend has got this hero out of something.</summary>
    public Observable<Character> ObserveFreed => _freed;

    public Party? OwningParty => _owningParty.Value;
    public Observable<Party?> ObserveOwningParty => _owningParty;

    public void Spare(BlowAnswer from) => _spared.Publish(from);
    public void ComeTooLate(Ability blow) => _late.Publish(blow);

    /// <summary>Applies a hero's definition: stats, tags, abilities, body and barks.</summary>
    public void SetConfig(CharacterConfig definition)
    {
        _disposables.Clear();
        foreach (var tag in Config?.EntityTags ?? []) _tags.RemoveTag(tag);
        Config = definition;
        if (definition.StatsConfig != null) Stats.SetStatsConfig(definition.StatsConfig, definition.Name);
        _tags.AddTags(definition.EntityTags);
        AbilitySet.SetAbilityModifiers(_skillTreeService.GetAbilityModifiers(definition));
        AbilitySet.SetActionList(definition.Attacks.Concat(_skillTreeService.GetAbilities(definition)));
        _visuals?.Destroy();
        _visuals = EntityVisuals.Create(definition, Stats, _characterMeshParent ?? Object);
        Object.Get<SpeakerTracker>()?.SetEntity(definition);
        _barkService.RegisterBarkBank(definition.CharacterBarks);

        _disposables.Add(_configService.ObserveConfig<CombatConfig>()
            .CombineLatest(_partyService.LocalPlayerParty, _owningParty,
                static (config, localParty, party) => config.InvinciblePlayer && party != null && party == localParty)
            .Subscribe(invincible => Stats.IgnoreDamage = invincible));
    }

    public void SetOwningParty(Party party)
    {
        _owningParty.Value = party;
        _spotLight?.Active = party.IsLocalPlayer;
    }

    /// <summary>Takes level, rank and stored health from the roster. Does nothing for guests, who are not in it.</summary>
    public void FollowRoster()
    {
        if (!_characterService.AllCharacters.Contains(Config)) return;
        _disposables.Add(_characterService.ObserveState(Config).Subscribe(state => Stats.SetLevel(state.Rank, state.Level)));
        Stats.SetHealth(_characterService.State(Config).Health ?? Stats.GetStatValue(Stat.MaxHealth));
    }

    /// <summary>Casts at the best target if none is given. Refused outside a fight, and while the hero is hidden.</summary>
    /// <param name="reportFailure">Shows the player why a cast is refused.</param>
    public bool TriggerAbility(Ability ability, bool reportFailure = false, BaseStats? forceTarget = null)
    {
        if (!_encounterService.InEvent || !Object.ActiveInScene) return false;
        var target = forceTarget ?? ability.TargetModule.CheckForTarget();
        _targetTracker?.SetTarget(target);
        if (!AbilitySet.TryAbility(ability, target, reportFailure)) return false;
        if (target != null) Transform.FaceUpright(target.Transform.Position);
        return true;
    }

    /// <summary>
    /// Whom this card goes for: the foe to whom the hero has run, or about whom the player is asked, or else the one whom it fells. None if
    /// it is for friends, or comes down where most foes stand.
    /// </summary>
    public BaseStats? FindGoal(Ability card) => !card.Type.IsCard() || (card.TargetType & AbilityTargetType.Enemy) == 0 ? null
        : !GreatBlows.IsAimedAtCrowd(card)
            && (RunsToStop ?? BlowToStop) is { State.Phase: AbilityPhase.Casting, AbilitySource.Stats: { IsDead: false } maker } ? maker
        : FoeToFinish is { IsDead: false } ? FoeToFinish : null;

    /// <summary>Shows or hides the hero. A hidden hero takes no part in fights or movement.</summary>
    public void ToggleActive(bool active)
    {
        Object.Active = active;
        if (active) _characterService.RegisterCharacter(this);
        else _characterService.UnregisterCharacter(this);
    }

    protected override void OnCreated()
    {
        ComponentCache = EntityComponentCache.CreateCache(this);
        _stats = ComponentCache.GetCachedComponent<BaseStats>();
        Movement = ComponentCache.GetCachedComponent<CharacterMovement>()!;
        AbilitySet = ComponentCache.GetCachedComponent<AbilitySet>()!;
        _tags = ComponentCache.GetCachedComponent<EntityTags>()!;
        _entityStatusEffects = ComponentCache.GetCachedComponent<EntityStatusEffects>();
        _targetTracker = ComponentCache.GetCachedComponent<TargetTracker>();
        _showTimeHold = new PaceHold(Stats);
        _cutsceneHold = new PaceHold(Stats);
    }

    protected override void OnStarted()
    {
        ToggleActive(true);
        Keep(_combatService.ObserveShowTimeInstance
            .CombineLatest(_configService.ObserveConfig<CombatConfig>(),
                static (showTime, config) => (ShowTime: showTime, Pace: config.ShowtimeSlowDownValue))
            .DistinctUntilChanged().Subscribe(now => FollowShowTime(now.ShowTime, now.Pace)));
        if (_encounterService.CurrentEncounterValue != null)
            Keep(_encounterService.ObserveInEvent.DistinctUntilChanged().Subscribe(FollowEvent));
        Keep(_encounterService.ObserveEventComplete.Where(static complete => complete).Subscribe(_ => ShakeOffEffects()));
        Keep(_encounterService.ObservePortalOutEvent.Subscribe(_ =>
            Stats.AddStatModifier(Stat.Visibility, 0, isMultiplier: true, modifyBase: true)));
        Keep(_cutsceneService.ObserveCutsceneActive.DistinctUntilChanged().Subscribe(active => _cutsceneHold.Set(active ? 0 : null)));
        Keep(Stats.OnResurrected.Subscribe(_ => ReturnToFormation()));
        Keep(AbilitySet.ObserveActionList().Select(_ => SuperchargeCasts()).Switch()
            .Subscribe(_ => _valueTrackerService.UpdateValue(TrackerKeyConstants.TriggerSuperchargeAbility + Config.Role, 1)));
    }

    protected override void OnDestroyed()
    {
        _disposables.Dispose();
        _characterService.UnregisterCharacter(this);
    }

    private void Hurry() => Movement.Rushes = RunsToStop != null || Digs != null;

    /// <summary>The first state is skipped: a cast under way was counted by the previous subscription.</summary>
    private Observable<Unit> SuperchargeCasts() =>
        AbilitySet.Supercharge?.ObservePhase().Skip(1).Where(static phase => phase == AbilityPhase.Casting).AsUnitObservable()
            ?? Observable.Empty<Unit>();

    /// <summary>The caster of a showtime keeps their pace until it is over, even if another cast takes it over.</summary>
    private void FollowShowTime(ShowTimeInstance showTime, float pace)
    {
        _ignoreShowtime = showTime.Ability != null && (_ignoreShowtime || showTime.Stats == Stats);
        _showTimeHold.Set(showTime.Ability == null || _ignoreShowtime ? null : pace);
    }

    /// <summary>Stops the hero's cooldowns outside a room's fight.</summary>
    private void FollowEvent(bool inEvent)
    {
        if (_encounterCooldownModifier is { } held) Stats.RemoveStatModifier(Stat.AbilityCooldownSpeed, held);
        bool fights = inEvent && _encounterService.CurrentEncounterValue?.Event != null;
        _encounterCooldownModifier = fights
            ? null
            : Stats.AddStatModifier(Stat.AbilityCooldownSpeed, 0, isMultiplier: true, modifyBase: true);
    }

    private void ShakeOffEffects()
    {
        foreach (var effect in _encounterCompleteRemovedEffects) _entityStatusEffects?.RemoveStatusEffect(effect);
    }

    private void ReturnToFormation()
    {
        if (OwningParty is not { } party) return;
        if (Gathers is var (there, seen)) // somebody may lie where the formation is
        {
            (Transform.Position, Transform.Rotation) = (there, Angles.LookRotation(seen - there, Vector3.UnitY));
            return;
        }
        var place = party.GetPartyMemberPosition(this);
        (Transform.Position, Transform.Rotation) = (place.Position, place.Rotation);
    }
}
