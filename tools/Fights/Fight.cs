using Fights.Players;
using R3;
using Talvik.Characters;
using Talvik.Characters.Stats;
using Talvik.Combat;
using Talvik.Encounters;
using Talvik.Parties;

namespace Fights;

/// <summary>One fight, from the first step to the last blow.</summary>
public sealed class Fight
{
    private const float FrontRow = 5, BackRow = 7, Spacing = 2;

    private readonly FightGame _game;
    private readonly BaseStats[] _foes;

    internal Fight(FightGame game, Lineup lineup)
    {
        _game = game;
        game.Frame();
        Party = game.Service<IPartyService>().LocalPlayerPartyValue!;
        foreach (var hero in Heroes) hero.Movement.WarpTo(Party.GetPartyMemberPosition(hero).Position);
        var room = game.Service<EncounterService>();
        var (rows, power) = (room.CurrentEncounterValue!.Event!, room.GetEnemyPowerLevel());
        _foes = [.. Place(rows.FrontRowObjects, FrontRow, power), .. Place(rows.BackRowObjects, BackRow, power)];
        game.Frame();
        if (lineup.Charged)
            foreach (var hero in Heroes) hero.Supercharge()?.ChargeModule.FullyCharge();
        Ledger = new Ledger(this);
        room.TriggerEvent();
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

    private IEnumerable<BaseStats> Place(EnemyConfig?[] row, float ahead, int power) => row.OfType<EnemyConfig>().Select((foe, i) =>
    {
        var place = new Vector3((i - (row.Length - 1) * 0.5f) * Spacing, 0, ahead);
        return _game.Service<CombatService>().CreateEnemy(foe, power, place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI), parent: null, isActive: false);
    });
}
