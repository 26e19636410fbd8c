using Engine.Cameras;
using Engine.Figures;
using Engine.Navigation;
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;
using Engine.Tests;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Allegiance;
using Talvik.Barks;
using Talvik.Common.Services;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Cutscenes;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Files;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Potions;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Entities;
using Talvik.RemoteConfig;
using Talvik.Roster;
using Talvik.Saves;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Stats;
using Talvik.StatusEffects;
using Talvik.Summons;
using Talvik.Time;

namespace Game.Tests;

/// <summary>A fight in memory. Its fighters have 1000 health, hit for 100, never miss and never dodge.</summary>
internal sealed class Skirmish : IDisposable
{
    /// <summary>Up and down again within 0.2 seconds.</summary>
    private static readonly TweenParameters Flash = new(TweenCurve.Linear, EaseEnd.In, duration: 0.1f, delay: 0, loops: 2, pingPongLoop: true);

    private readonly AllegianceGroup _heroes = new(), _foes = new();
    private readonly GameFixture _game;

    public Skirmish()
    {
        _heroes.Relationships = [new Relationship { Other = _heroes, Attitude = Attitudes.Friendly }, new Relationship { Other = _foes, Attitude = Attitudes.Aggressive }];
        _foes.Relationships = [new Relationship { Other = _foes, Attitude = Attitudes.Friendly }, new Relationship { Other = _heroes, Attitude = Attitudes.Aggressive }];
        var config = new DefaultConfig { CombatConfig = new CombatConfig { GlobalHealthTickRate = 1, MaxStatAdjustmentEffects = 3, SpeedConstant = 40, ShowtimeSlowDownValue = 0.1f, HitFlashColour = Colour.White, HitFlashTween = Flash, FadeStartTimeAfterDeath = 1, FadeTimeAfterDeath = 1 } };
        _game = new GameFixture(all =>
        {
            all.Single<ConfigService>().Only<IConfigService>().With(config);
            all.Single<CombatService>().And<IInitializable>();
            all.Single<PartyService>().Only<IPartyService>();
            all.Single<CutsceneService>();
            all.Single<CameraSteps>();
            all.Single<CameraService>();
            all.Single<AllegianceService>().Only<IAllegianceService>().With(new AllegianceGroupDatabase());
            all.Value(new AbilityVFXService([new AbilityVFXSettings { CharacterHighlight = true, UseFog = true, FogSettings = new() { Enabled = true, Start = 1, End = 2 } }]));
            all.Value(new Material(), "showtimehighlight");
            all.Value(new DamageDisplayConfig());
            all.Value(Assemble(Sheet()), "enemyTemplate");
            all.Value(BossTag, "boss");
            all.Value(new Stage(Light));
            all.Single<StageSteps>();
            all.AddFigures("../../../../content/figures", profile: null);
            all.Value(new CharacterConfigDB());
            all.Value(new List<CharacterConfig>());
            all.Value(new StaticInventoryContents());
            all.Value(new InventoryItemDatabase());
            all.Value<IRemoteConfigProvider>(new NothingRemote());
            all.Single<JSONService>();
            all.Single<LocalFileHandler>();
            all.Single<TimeService>();
            all.Single<SaveService>();
            all.Single<ValueTrackerService>();
            all.Single<InventoryService>();
            all.Single<CharacterService>();
            all.Single<SkillTreeService>();
            all.Single<BarkService>();
            all.Single<SquadService>();
            all.Single<PotionsService>();
            all.Single<SummonService>();
            all.Single<EncounterService>();
            all.Single<NavMeshService>();
        });
    }

    public Lighting Light { get; } = new();
    public EntityTag BossTag { get; } = new();

    public CombatService Combat => Get<CombatService>();

    public T Get<T>() where T : notnull => _game.Scene.Container.Resolve<T>();

    public IReadOnlyList<T> GetAll<T>() => _game.Scene.Container.ResolveAll<T>();

    /// <summary>No defence and no luck.</summary>
    public static StatsConfig Sheet() => new() { BaseDefense = 0, BaseEvasion = 0, AttackVariance = 0, BaseCritChance = 0 };

    /// <summary>Something else that is in the place.</summary>
    public T Add<T>() where T : Behaviour, new() => new SceneObject(typeof(T).Name, _game.Scene).Add<T>();

    /// <summary>Somebody on no side, who can do nothing but take what a test gives them.</summary>
    public BaseStats Bystander(StatsConfig? sheet = null, params Behaviour[] more)
    {
        var somebody = Assemble(sheet ?? Sheet(), more);
        somebody.Object.MoveToScene(_game.Scene);
        return somebody;
    }

    /// <summary>Fights on the player's side.</summary>
    public BaseStats Hero(Vector3 at = default, params Ability[] abilities) => Fighter(_heroes, at, abilities);

    /// <summary>Fights against it, from the start.</summary>
    public BaseStats Foe(Vector3 at = default, params Ability[] abilities)
    {
        var foe = Fighter(_foes, at, abilities);
        Combat.AddActiveEnemy(foe);
        return foe;
    }

    public void Let(float seconds) => _game.Frames((int)MathF.Round(seconds * 60));

    public void Frame() => _game.Frames(1);

    public void Dispose() => _game.Dispose();

    /// <summary>The player's party, with a hero for each list of abilities.</summary>
    public Party Party(float mana, params Ability[][] heroes)
    {
        var template = Body(_heroes);
        template.Add<Walker>();
        template.Add<CharacterMovement>();
        CharacterConfig[] members = [.. heroes.Select(abilities => new CharacterConfig { StatsConfig = StrongSheet(), Attacks = [.. abilities] })];
        Get<CharacterConfigDB>().GetAllConfigs().AddRange(members);
        var party = new SceneObject("party");
        new SceneObject("formation", party).Add<PartyFormation>();
        party.Add(new AssignedAllegiance().With("group", _heroes));
        party.Add<PartyAbilitySet>();
        var made = (Party)party.Add(new Party { MaxMana = mana }
            .With("characterTemplate", template.Add<Character>()).With("isLocalPlayer", true)
            .With("spawnLogic", party.Add(new StaticPartySpawnLogic().With("characters", members))).With("spawnedCharactersParent", new SceneObject("members", party)));
        party.MoveToScene(_game.Scene);
        Frame();
        return made;
    }

    private BaseStats Fighter(AllegianceGroup side, Vector3 at, Ability[] abilities)
    {
        var fighter = Body(side);
        fighter.Transform.Position = at;
        fighter.MoveToScene(_game.Scene);
        fighter.Get<AbilitySet>()!.SetActionList(abilities);
        return fighter.Get<BaseStats>()!;
    }

    private static BaseStats Assemble(StatsConfig sheet, params Behaviour[] more)
    {
        var stats = new BaseStats().With("config", sheet);
        var somebody = new SceneObject("somebody");
        foreach (var part in (Behaviour[])[stats, new EntityStatusEffects(), new AssignedAllegiance(), new EntityTags(), .. more]) somebody.Add(part);
        return stats;
    }

    private static StatsConfig StrongSheet()
    {
        var sheet = Sheet();
        sheet.BaseAttack = 100;
        return sheet;
    }

    private static SceneObject Body(AllegianceGroup side)
    {
        var fighter = Assemble(StrongSheet(), new CapsuleCollider(), new TargetTracker(), new Animator(), new EntityAnimationsHandler(), new AbilitySet()).Object;
        fighter.Get<AssignedAllegiance>()!.With("group", side);
        return fighter;
    }

    private sealed class NothingRemote : IRemoteConfigProvider
    {
        public Observable<DataCard?> ObserveConfig => Observable.Return<DataCard?>(null);
        public Observable<Unit> RefreshConfig(Action? onError) => Observable.Never<Unit>();
    }
}

internal static class SkirmishMoves
{
    public static AbilitySet Set(this BaseStats fighter) => fighter.Object.Get<AbilitySet>()!;

    public static Ability Ability(this BaseStats fighter, int index = 0) => fighter.Set().ActionList[index];

    public static bool Casts(this BaseStats fighter, BaseStats? target = null, int index = 0) => fighter.Set().TryAbility(fighter.Ability(index), target);
}
