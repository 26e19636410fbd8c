using Engine.Content;
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;

namespace Fights.Balance;

/// <summary>How one fight went for a drawn squad that came to it rested.</summary>
/// <param name="Foe">The mini-boss, or the whole fight where there is none.</param>
/// <param name="Hand">None for auto-play.</param>
/// <param name="LongestWait">Seconds in which the hand had nothing to do.</param>
/// <param name="Alone">Seconds for which the last of several foes stood alone.</param>
/// <param name="InFront">What a tank lost on average, healed or not, as a share of full health.</param>
/// <param name="Behind">What any other hero lost.</param>
/// <param name="Lead">How whoever led the foes has fallen.</param>
internal sealed record RestedFight(
    string Foe, Skill? Hand, float Seconds, float Lowest, float Left, bool IsWon, int Stopped, int Rings, float LongestWait,
    float Alone, float InFront, float Behind, RestedFight.Fall Lead)
{
    private const float Longest = 300;

    public bool HasFallen => Lowest <= 0;

    /// <summary>Every fight that fits, by auto-play, a middling and a good hand.</summary>
    /// <param name="odds">The room's power beside what such a squad usually meets.</param>
    public static List<RestedFight> PlayAll(FightGame game, int seed, float odds, Func<EncounterEvent, bool> fits) => [
        .. from foes in game.Assets.All<EncounterEvent>()
           where foes.AssetName.StartsWith("fights/") && fits(foes)
           from hand in (Skill?[])[null, Skill.Middling, Skill.Good]
           select Play(game, foes, seed, hand, odds)];

    /// <summary>The fight is about to begin.</summary>
    /// <param name="thing">What stands among the foes.</param>
    public static Fight Prepare(FightGame game, EncounterEvent foes, int seed, float odds, int pairs = 0, EnemyConfig? thing = null)
    {
        var random = new Random(seed);
        var squad = WholeRun.DrawSquad(game, random);
        int level = random.Next(Training.HighestLevel + 1);
        foreach (var hero in squad) game.Train(hero, level, random);
        return Fight.First(game, squad, foes, seed, odds, thing, pairs: pairs);
    }

    private static RestedFight Play(FightGame game, EncounterEvent foes, int seed, Skill? hand, float odds)
    {
        var fight = Prepare(game, foes, seed, odds);
        var player = IPlayer.Of(game, hand);
        var lead = new Fall();
        using var watch = game.Service<CombatService>().OnHealthChanged.Subscribe(change => lead.Count(fight, change));
        fight.Play(player, Longest);
        string foe = (foes.AllEnemies().FirstOrDefault(static foe => foe.IsMiniBoss) as Asset ?? foes).AssetName;
        return new RestedFight(foe, hand, fight.Seconds, fight.Lowest, fight.Health, fight.IsWon,
            fight.Ledger.RingsStopped, fight.Ledger.RingsStopped + fight.Ledger.RingsLanded,
            player is HandPlay byHand ? byHand.Waits(fight.Seconds).Max() : 0,
            fight.Alone, LossOf(tanks: true), LossOf(tanks: false), lead);

        float LossOf(bool tanks) => fight.Ledger.Wounds.Where((_, hero) => fight.Heroes[hero].Config.Role == CharacterRole.Tank == tanks).Average();
    }

    /// <summary>How long there was of a foe's second half, what it asked for then, and the most that a single card took of it.</summary>
    internal sealed class Fall
    {
        private readonly Dictionary<(Ability, double), float> _cards = [];
        private (float Seconds, int Rings)? _half;

        public float Seconds { get; private set; }
        public int Rings { get; private set; }
        public float MostAtOnce => _cards.Values.Append(0).Max();

        public void Count(Fight fight, HealthChangedEvent change)
        {
            if (EnemyConfig.Of(change.Target) is not { LeadsFight: true }) return;
            if (change.Source is { IsOfCard: true, Ability: { } card })
                _cards[(card, card.BegunAt)] = _cards.GetValueOrDefault((card, card.BegunAt)) + change.Lost / change.Target.GetMaxHealth();
            if (change.Target.HealthShare > 0.5f) return;
            int rings = fight.Ledger.RingsStopped + fight.Ledger.RingsLanded;
            _half ??= (fight.Seconds, rings);
            (Seconds, Rings) = (fight.Seconds - _half.Value.Seconds, rings - _half.Value.Rings);
        }
    }
}
