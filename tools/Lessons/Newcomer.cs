using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Host;
using Talvik.Parties;
using Talvik.Roster;

namespace Lessons;

/// <summary>
/// Plays the fights of the first evening as somebody who has just been taught: answers foes' words, or only some of them, hits whoever stands
/// open, and pours tea for the hurt. Notes how close each fight was.
/// </summary>
/// <param name="answers">The share of great blows that are answered.</param>
/// <param name="luck">Decides which ones.</param>
public sealed class Newcomer(WindowlessGame game, float answers, int luck)
{
    /// <summary>Seconds from a foe's word to the press, and between two presses.</summary>
    private const float Reaction = 1.1f, BetweenPresses = 1.2f;

    /// <summary>Seconds after a card in which only a foe's word gets another one.</summary>
    private const float Looks = 2.5f;

    /// <summary>Shares of health from which on somebody gets tea, and the bottle.</summary>
    private const float Hurt = 0.6f, InDanger = 0.3f;

    private readonly CombatService _combat = game.Service<CombatService>();
    private readonly Random _random = new(luck);
    private readonly Dictionary<Ability, (double BegunAt, bool Answers)> _minds = [];
    private FoughtFight? _fight;
    private double _lastPress;

    public List<FoughtFight> Fights { get; } = [];

    public void Listen()
    {
        GreatBlows.ObserveLanded(_combat).Subscribe(blow => { if (_fight != null) _fight.Harm["!" + blow.Name] = _fight.Harm.GetValueOrDefault("!" + blow.Name) + 1; });
        Listen2();
    }

    public void Listen2() => _combat.OnHealthChanged.Subscribe(change =>
    {
        if (change.Delta >= 0 || _fight == null || game.Service<IPartyService>().LocalPlayerPartyValue?.Members.Any(hero => hero.Stats == change.Target) != true) return;
        string name = change.Source.IsUnannounced ? "plain" : change.Source.Entity?.Name ?? "?";
        _fight.Harm[name] = _fight.Harm.GetValueOrDefault(name) - change.Delta / change.Target.GetMaxHealth();
    });

    public void Act()
    {
        if (game.Service<IPartyService>().LocalPlayerPartyValue is not { } party || _combat.ActiveEnemies.Length == 0 || _combat.IsDecided)
        {
            _fight = null;
            return;
        }
        if (_fight == null) Fights.Add(_fight = new FoughtFight());
        _fight.Note(party, _combat);
        if (GameTime.Scale == 0 || party.Object.Get<PlayerController>() is not { } hand || GameTime.Seconds < _lastPress + BetweenPresses) return;
        int slot = Choose(party.Members);
        if (slot >= 0) hand.TriggerAbility(slot);
        else if (answers > 0 && party.Members.Any(static hero => !hero.Stats.IsDead && hero.Stats.HealthShare < InDanger)
            && party.PotionAbilitiesValue is [{ } potion, ..] && potion.CanCast(target: null))
        {
            hand.TriggerPotion(0);
            _fight.Potions++;
        }
        else return;
        _lastPress = GameTime.Seconds;
    }

    private int Choose(Character[] heroes)
    {
        foreach (var blow in GreatBlows.FindWoundUp(_combat))
        {
            if (!_minds.TryGetValue(blow, out var mind) || mind.BegunAt != blow.BegunAt)
            {
                _minds[blow] = mind = (blow.BegunAt, _random.NextSingle() < answers);
                _fight!.Asked++;
                if (mind.Answers) _fight.Answered++;
            }
            if (mind.Answers && GameTime.Seconds > blow.BegunAt + Reaction && !GreatBlows.IsAnswered(blow, heroes)
                && Find(heroes, card => GreatBlows.Stops(card, blow)) is >= 0 and var answer) return answer;
        }
        if (answers == 0 || GameTime.Seconds < _lastPress + Looks || GreatBlows.IsAnyWoundUp(_combat)) return -1;
        var next = GreatBlows.FindForetold(_combat);
        bool IsFree(Character hero) => next == null || !GreatBlows.IsMeantFor(hero, next);
        if (heroes.Any(static hero => !hero.Stats.IsDead && hero.Stats.HealthShare < Hurt)
            && Array.FindIndex(heroes, hero => hero.Config.Role == CharacterRole.Healer && IsFree(hero) && hero.ReadyCard != null) is >= 0 and var tea) return tea;
        int open = Find(heroes, card => IsFree(card.AbilitySource.Character!) && _combat.ActiveEnemies.Any(foe => !foe.IsDead && GreatBlows.FindOpening(foe) != null && GreatBlows.UsesOpening(card, foe, _combat)));
        return open >= 0 ? open : Array.FindIndex(heroes, hero => hero.Config.Role != CharacterRole.Healer && IsFree(hero) && hero.ReadyCard != null);
    }

    private static int Find(Character[] heroes, Func<Ability, bool> fits) =>
        Array.FindIndex(heroes, hero => !hero.Stats.IsDead && hero.ReadyCard is { } card && fits(card));
}

/// <summary>How close one of them was.</summary>
public sealed class FoughtFight
{
    private double _begun = GameTime.Seconds;
    private readonly Dictionary<string, float> _least = [];

    public string Foes { get; private set; } = "";
    public float Seconds { get; private set; }
    public int Asked { get; set; }
    public int Answered { get; set; }
    public int Potions { get; set; }
    public Dictionary<string, float> Harm { get; } = [];
    public int Fallen { get; private set; }
    public float Lowest => _least.Values.Min();
    public string Who => _least.MinBy(static hero => hero.Value).Key;

    internal void Note(Party party, CombatService combat)
    {
        Seconds = (float)(GameTime.Seconds - _begun);
        if (Seconds < 1) Foes = string.Join(", ", combat.ActiveEnemies.Select(static foe => foe.Id));
        foreach (var hero in party.Members) _least[hero.ID] = MathF.Min(_least.GetValueOrDefault(hero.ID, 1), hero.Stats.HealthShare);
        Fallen = party.Members.Count(static hero => hero.Stats.IsDead);
    }
}
