using Engine.Loop;
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.Treats;

namespace Fights;

/// <summary>One fight on a bare floor, from the first step to the last blow.</summary>
public sealed class Fight
{
    /// <summary>What a realm's foes have beside the squads that usually come: those are ahead of them.</summary>
    internal const float UsualPower = 0.85f;

    /// <summary>The share of health below which players see that somebody is hurt.</summary>
    private const float Hurt = 0.85f;

    private const float BetweenFights = 2.5f, FrontRow = 5, BackRow = 7, Spacing = 2;

    private readonly FightGame _game;
    private readonly List<BaseStats> _foes;
    private bool _foesAreComing = true;
    private float _lastHurt;

    /// <summary>Everybody stands in place, rested, and it has just begun.</summary>
    public Fight(FightGame game, Lineup lineup, int seed) : this(game, Enter(game, lineup, seed))
    {
        if (lineup.Charged)
            foreach (var hero in Heroes) hero.AbilitySet.Supercharge?.ChargeModule.FullyCharge();
    }

    private Fight(FightGame game, EncounterEvent foes, EnemyConfig? wildcard = null)
    {
        _game = game;
        Party = game.Service<IPartyService>().LocalPlayerPartyValue!;
        foreach (var hero in Heroes) hero.Movement.WarpTo(Party.GetPartyMemberPosition(hero).Position);
        _foes = [.. Place(foes.FrontRowObjects, FrontRow), .. Place(foes.BackRowObjects, BackRow), .. Place([wildcard], (FrontRow + BackRow) / 2)];
        game.Frame();
        Ledger = new Ledger(this);
        Least = Array.ConvertAll(Heroes, static _ => 1f);
        game.Service<EncounterService>().TriggerEvent();
    }

    public Party Party { get; }
    public Character[] Heroes => Party.Members;
    public IReadOnlyList<BaseStats> Foes => _foes;
    public Ledger Ledger { get; }
    public float Seconds { get; private set; }

    /// <summary>When the first hero fell. None if all stand.</summary>
    public float? FirstFall { get; private set; }

    /// <summary>The least that each hero has had left, as a share of their health.</summary>
    public float[] Least { get; }

    /// <summary>The least that any hero has had left.</summary>
    public float Lowest => Least.Min();

    /// <summary>For how long it has gone on since anybody was last hurt enough to be seen.</summary>
    public float Calm => Seconds - _lastHurt;

    /// <summary>For how long the last of several foes stood alone.</summary>
    public float Alone { get; private set; }

    /// <summary>The share of its health that it had then.</summary>
    public float LeftAlone { get; private set; }
    public bool IsWon => !_foesAreComing && _foes.TrueForAll(static foe => foe.IsDead);
    public bool IsOver => IsWon || Array.TrueForAll(Heroes, static hero => hero.Stats.IsDead);

    /// <summary>What is left of the heroes' health: 1 is all.</summary>
    public float Health => Heroes.Sum(static hero => hero.Stats.Health) / Heroes.Sum(static hero => hero.Stats.GetMaxHealth());

    /// <summary>The first fight of a run, at the power that heroes as the roster has them usually meet.</summary>
    /// <param name="odds">The room's power as a multiple of that.</param>
    public static Fight First(FightGame game, CharacterConfig[] heroes, EncounterEvent foes, int seed, float odds = 1,
        EnemyConfig? wildcard = null, float boldness = 1, int pairs = 0)
    {
        game.Enter(game.Arena, new EncounterConfig { Event = foes }, heroes, first: true, seed);
        int power = 0;
        game.Service<IPartyService>().ObservePlayerPowerLevel().Subscribe(now => power = now).Dispose();
        return Begin(game, foes, (int)(power * UsualPower * odds), wildcard, boldness, pairs);
    }

    /// <summary>The first fight of a run, at the room's own power.</summary>
    public static Fight First(FightGame game, CharacterConfig[] heroes, EncounterConfig room, int seed)
    {
        game.Enter(game.Arena, new EncounterConfig { Event = room.Event }, heroes, first: true, seed);
        return Begin(game, room);
    }

    public bool IsHero(BaseStats who) => Array.Exists(Heroes, hero => hero.Stats == who);

    /// <summary>The heroes go on as this fight has left them.</summary>
    public Fight Next(EncounterEvent foes, EnemyConfig? wildcard = null, float boldness = 1, int pairs = 0)
    {
        GoOn();
        return Begin(_game, foes, _game.Service<EncounterService>().CurrentEncounterValue!.PowerLevel, wildcard, boldness, pairs);
    }

    /// <summary>The same, at the room's own power.</summary>
    public Fight Next(EncounterConfig room)
    {
        GoOn();
        return Begin(_game, room);
    }

    /// <summary>After this fight the heroes come through a healing room.</summary>
    public void Rest()
    {
        Leave();
        var party = Party.PartyAbilitySet;
        party.TryAbility(party.AddAbility(_game.Assets.Get<Ability>("abilities/rooms/nurses-corner")), target: null);
        WalkOn();
    }

    /// <summary>Before it begins the heroes take what they need most out of a chest that stood on their way.</summary>
    /// <param name="chest">What kind of room that was.</param>
    /// <param name="next">What kind followed it.</param>
    public void Pick(EncounterType chest, EncounterType next)
    {
        var rest = new EncounterConfig { Type = EncounterType.Healing };
        var behind = next == EncounterType.Healing ? rest : new EncounterConfig { Type = next, Transitions = [rest] };
        var room = new EncounterConfig { Type = chest, Transitions = [behind] };
        if (Finds.In(room, Party, _game.Assets.All<Treat>(), lunch: null, offered: new HashSet<string>()) is not [var find, ..]) return;
        foreach (var hero in find.Helped) find.Help(hero);
    }

    public void Play(IPlayer player, float longest)
    {
        var combat = _game.Service<CombatService>();
        using var watch = Disposable.Combine(
            combat.OnHealthChanged.Subscribe(Ledger.Count),
            combat.InCombat.Subscribe(goesOn => _foesAreComing = goesOn),
            combat.ObserveAddedEnemy.Where(foe => !_foes.Contains(foe)).Subscribe(_foes.Add));
        for (; !IsOver && Seconds < longest; Seconds += FightGame.FrameTime)
        {
            player.Step(this);
            _game.Frame();
            for (int i = 0; i < Least.Length; i++) Least[i] = MathF.Min(Least[i], Heroes[i].Stats.HealthShare);
            if (Lowest <= 0) FirstFall ??= Seconds;
            if (Array.Exists(Heroes, static hero => hero.Stats.HealthShare < Hurt)) _lastHurt = Seconds;
            if (_foes.Count < 2 || _foes.Count(static foe => !foe.IsDead) != 1) continue;
            if (Alone == 0) LeftAlone = _foes.Find(static foe => !foe.IsDead)!.HealthShare;
            Alone += FightGame.FrameTime;
        }
    }

    private void Leave()
    {
        _game.Service<EncounterService>().SetEventCompletion(true);
        Party.CatchBreath();
    }

    /// <summary>To the next room.</summary>
    private void WalkOn()
    {
        for (float time = 0; time < BetweenFights; time += FightGame.FrameTime) _game.Frame();
    }

    private static EncounterEvent Enter(FightGame game, Lineup lineup, int seed)
    {
        var foes = new EncounterEvent { FrontRowObjects = Foes(lineup.FrontRow), BackRowObjects = Foes(lineup.BackRow) };
        CharacterConfig[] heroes = [.. lineup.Heroes.Select(hero => game.Assets.Get<CharacterConfig>($"characters/{hero}"))];
        game.Enter(game.Arena, new EncounterConfig { PowerLevel = lineup.Power, Event = foes }, heroes, lineup.Charged, seed);
        return foes;

        EnemyConfig[] Foes(string[] names) => [.. names.Select(foe => game.Assets.Get<EnemyConfig>($"foes/{foe}"))];
    }

    private void GoOn()
    {
        Leave();
        _game.Service<EncounterService>().ClearEvent();
        WalkOn();
    }

    private static Fight Begin(FightGame game, EncounterEvent foes, int power, EnemyConfig? wildcard, float boldness, int pairs) =>
        Begin(game, new EncounterConfig { Event = foes, PowerLevel = power, Wildcard = wildcard, Boldness = boldness, Pairs = pairs });

    /// <param name="like">Its fight takes place on the bare floor.</param>
    private static Fight Begin(FightGame game, EncounterConfig like)
    {
        var room = new EncounterConfig
        {
            Event = like.Event,
            PowerLevel = like.PowerLevel,
            MostThreat = like.MostThreat,
            Cost = like.Cost,
            Wildcard = like.Wildcard,
            Boldness = like.Boldness,
            Pairs = like.Pairs,
        };
        // A run chooses what is new after its last room.
        if (room.PossibleFirstWords() is [_, ..] words) room.FirstWord = words[GameRandom.Below(words.Count)];
        game.Service<EncounterService>().SetEncounter(room, startNewEncounter: true);
        return new Fight(game, room.Event!, room.Wildcard);
    }

    private IEnumerable<BaseStats> Place(EnemyConfig?[] row, float ahead) => row.OfType<EnemyConfig>().Select((foe, i) =>
    {
        var place = new Vector3((i - (row.Length - 1) * 0.5f) * Spacing, 0, ahead);
        int power = _game.Service<EncounterService>().GetEnemyPowerLevel();
        return _game.Service<CombatService>()
            .CreateEnemy(foe, power, place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI), parent: null, isActive: false);
    });
}
