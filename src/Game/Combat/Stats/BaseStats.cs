using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Allegiance;
using Talvik.Common.Objects;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.StatusEffects;

namespace Talvik.Stats;

/// <summary>A fighter's stats with their modifiers, level and rank. Health is handled in BaseStats.Health.cs.</summary>
public sealed partial class BaseStats : Behaviour
{
    [Authored] private StatsConfig? _config;

    /// <summary>Where the health bar floats. Left out, it is the fighter's position.</summary>
    [Authored] private Transform? _healthBarPosition;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly StatTable _modifiableStats = new();
    private readonly CurrentValue<int> _level = new(0), _rank = new(0);
    private EntityTags? _entityTags;

    public StatsConfig? Config => _config;
    public CharacterLevelConfig? LevelConfig => _config?.LevelConfig;
    public string Id { get; private set; } = "";
    public string Name { get; private set; } = "";
    public Transform HealthBarPosition => _healthBarPosition ?? Transform;
    public EntityComponentCache ComponentCache { get; private set; } = null!;

    /// <summary>None for a fighter that cannot have status effects.</summary>
    public EntityStatusEffects? StatusEffects { get; private set; }

    /// <summary>The fighter's clique, which scales the damage that they take.</summary>
    public ElementalType? Type { get; set; }

    public int Level => _level.Value;
    public int Rank => _rank.Value;
    public Observable<int> ObserveLevel => _level;
    public Observable<int> ObserveRank => _rank;

    public void SetType(ElementalType? type) => Type = type;

    public void SetId(string id) => Id = id;

    public float GetStatValue(Stat stat) => _modifiableStats[stat].Value;

    /// <summary>The stat with its base modifiers only.</summary>
    public float GetStatBaseValue(Stat stat) => _modifiableStats[stat].BaseValue;

    public Observable<float> ObservableStatValue(Stat stat) => _modifiableStats[stat].ObserveValue;

    public Observable<float> ObservableStatBaseValue(Stat stat) => _modifiableStats[stat].ObserveBaseValue;

    /// <summary>Adds a modifier that stays until it is removed by the returned id.</summary>
    public Guid AddStatModifier(Stat stat, float modifier, bool isMultiplier, bool modifyBase, StatusEffect? statusEffect = null)
    {
        var id = Guid.NewGuid();
        _modifiableStats[stat].AddModification(id, modifier, isMultiplier, modifyBase, statusEffect);
        return id;
    }

    /// <summary>Changes a stat for some seconds.</summary>
    public void ModifyStats(Stat stat, float modifier, bool isMultiplier, bool modifyBase, float duration)
    {
        var id = AddStatModifier(stat, modifier, isMultiplier, modifyBase);
        Keep(Observable.Timer(TimeSpan.FromSeconds(duration)).Subscribe(_ => RemoveStatModifier(stat, id)));
    }

    public void RemoveStatModifier(Stat stat, Guid id) => _modifiableStats[stat].RemoveModification(id);

    /// <param name="baseModifiers">Also removes the modifiers of the base value.</param>
    public void RemoveStatModifiers(Stat stat, bool baseModifiers) => _modifiableStats[stat].RemoveModifications(baseModifiers);

    /// <summary>It can act at once.</summary>
    public void ShakeOffDizziness()
    {
        foreach (var effect in StatusEffects?.ActiveEffectInstancesValue
            .Where(static effect => effect.StatusEffect.EffectingStat == Stat.Stun).ToArray() ?? [])
            effect.Cancel();
        RemoveStatModifiers(Stat.Stun, baseModifiers: false);
    }

    public void SetLevel(int rank, int level)
    {
        _level.Value = level;
        _rank.Value = rank;
    }

    /// <summary>Sets the highest level that this power reaches, for fighters without saved progress.</summary>
    public void SetPowerLevel(int powerLevel) => SetLevel(rank: 0, LevelConfig?.CalculateLevel(powerLevel - _config!.BasePowerLevel) ?? 0);

    /// <summary>The power of the fighter's level, without that of the rank.</summary>
    public int GetPowerLevel() => LevelConfig?.GetLevel(Level)?.PowerLevel ?? 0;

    /// <summary>Replaces the stat sheet and the name. Modifiers stay in place.</summary>
    public void SetStatsConfig(StatsConfig config, string name)
    {
        if (config == _config) return;
        _config = config;
        Name = name;
        Type = config.Type;
        _modifiableStats.Take(config, Rank, Level, withTimeScale: true);
    }

    public void DebugSetBaseStat(Stat stat, float value) => _modifiableStats[stat].SetBaseValue(value);

    /// <summary>Whether this is a member of the player's party.</summary>
    public bool IsPlayer()
    {
        foreach (var member in _partyService.LocalPlayerPartyValue?.Members ?? [])
            if (member.Stats == this) return true;
        return false;
    }

    /// <summary>
    /// Whether anybody of this role stands in the player's squad, if there is one. It is asked in every frame, so it uses no memory.
    /// </summary>
    internal bool Faces(CharacterRole role)
    {
        if (_partyService.LocalPlayerPartyValue is not { } squad) return true;
        foreach (var hero in squad.Members)
            if (!hero.Stats.IsDead && hero.Config.Role == role) return true;
        return false;
    }

    public AssignedAllegiance? GetAllegiance() => ComponentCache.GetCachedComponent<AssignedAllegiance>();

    public void AddEntityTag(EntityTag tag) => _entityTags?.AddTag(tag);

    public bool HasEntityTag(EntityTag tag) => _entityTags?.HasTag(tag) == true;

    public bool HasAnyEntityTag(List<EntityTag> tags) => _entityTags?.HasAnyTags(tags) == true;

    protected override void OnCreated()
    {
        if (_config != null)
        {
            _modifiableStats.Take(_config, Rank, Level, withTimeScale: true);
            Type = _config.Type;
        }
        ComponentCache = EntityComponentCache.CreateCache(this);
        StatusEffects = ComponentCache.GetCachedComponent<EntityStatusEffects>();
        _entityTags = ComponentCache.GetCachedComponent<EntityTags>();
        Keep(_level.Merge(_rank).Subscribe(_ => Grow()));
        FollowHealth();
    }

    private void Grow()
    {
        if (_config != null) _modifiableStats.Take(_config, Rank, Level, withTimeScale: false);
    }
}
