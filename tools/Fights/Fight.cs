using Fights.Players;
using R3;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Fights;

/// <summary>One fight on a bare floor, from the first step to the last blow.</summary>
public sealed class Fight
{
    private const string Arena = "scenes/tests/arena";
    private const float FrontRow = 5, BackRow = 7, Spacing = 2;

    private readonly FightGame _game;
    private readonly BaseStats[] _foes;

    /// <summary>Everybody stands in place, rested, and it has just begun.</summary>
    public Fight(FightGame game, Lineup lineup, int seed)
    {
        _game = game;
        var room = new EncounterConfig { PowerLevel = lineup.Power, Event = new EncounterEvent { FrontRowObjects = Foes(lineup.FrontRow), BackRowObjects = Foes(lineup.BackRow) } };
        game.Enter(Arena, room, [.. lineup.Heroes.Select(hero => game.Assets.Get<CharacterConfig>($"characters/{hero}"))], lineup.Charged, seed);
        Party = game.Service<IPartyService>().LocalPlayerPartyValue!;
        foreach (var hero in Heroes) hero.Movement.WarpTo(Party.GetPartyMemberPosition(hero).Position);
        _foes = [.. Place(room.Event.FrontRowObjects, FrontRow), .. Place(room.Event.BackRowObjects, BackRow)];
        game.Frame();
        if (lineup.Charged)
            foreach (var hero in Heroes) hero.Supercharge()?.ChargeModule.FullyCharge();
        Ledger = new Ledger(this);
        game.Service<EncounterService>().TriggerEvent();

        EnemyConfig[] Foes(string[] names) => [.. names.Select(foe => game.Assets.Get<EnemyConfig>($"foes/{foe}"))];
    }

    public Party Party { get; }
    public Character[] Heroes => Party.Members;
    public IReadOnlyList<BaseStats> Foes => _foes;
    public Ledger Ledger { get; }
    public float Seconds { get; private set; }
    public bool IsWon => Array.TrueForAll(_foes, static foe => foe.IsDead);
    public bool IsOver => IsWon || Array.TrueForAll(Heroes, static hero => hero.Stats.IsDead);

    /// <summary>What is left of the heroes' health: 1 is all.</summary>
    public float Health => Heroes.Sum(static hero => hero.Stats.Health) / Heroes.Sum(static hero => hero.Stats.GetMaxHealth());

    public void Play(IPlayer player, float longest)
    {
        using var watch = _game.Service<CombatService>().OnHealthChanged.Subscribe(Ledger.Count);
        for (; !IsOver && Seconds < longest; Seconds += FightGame.FrameTime)
        {
            player.Step(this);
            _game.Frame();
        }
    }

    private IEnumerable<BaseStats> Place(EnemyConfig?[] row, float ahead) => row.OfType<EnemyConfig>().Select((foe, i) =>
    {
        var place = new Vector3((i - (row.Length - 1) * 0.5f) * Spacing, 0, ahead);
        int power = _game.Service<EncounterService>().GetEnemyPowerLevel();
        return _game.Service<CombatService>().CreateEnemy(foe, power, place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI), parent: null, isActive: false);
    });
}
