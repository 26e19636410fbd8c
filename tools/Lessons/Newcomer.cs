using Engine.Loop;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Host;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Screens.CombatHud;

namespace Lessons;

/// <summary>
/// Plays fights as somebody who has just been taught: answers what foes ask for, or only some of it, hits whoever stands open, pours tea for the
/// hurt, and drinks when somebody is in danger. Notes how close each fight was.
/// </summary>
/// <param name="answers">The share of great blows that are answered. Whoever answers none presses nothing at all.</param>
/// <param name="luck">Decides which ones.</param>
/// <param name="isGreedy">Presses whatever is ready, and keeps neither cards nor mana for what foes have announced.</param>
public sealed class Newcomer(WindowlessGame game, float answers, int luck, bool isGreedy = false)
{
    /// <summary>Seconds from a foe's word to the press, between two presses, and between two that nobody has asked for.</summary>
    private const float Reaction = 1.1f, BetweenPresses = 1.2f, Looks = 2.5f;

    /// <summary>Shares of health below which somebody gets tea, and everybody the bottle.</summary>
    private const float Hurt = 0.6f, InDanger = 0.3f;

    private readonly CombatService _combat = game.Service<CombatService>();
    private readonly Random _random = new(luck);

    /// <summary>What it makes of each great blow: it makes up its mind when it sees the sign.</summary>
    private readonly Dictionary<Ability, (double BegunAt, bool Answers)> _minds = [];
    private EncounterConfig? _room;
    private double _lastPress;

    public List<FoughtFight> Fights { get; } = [];

    /// <summary>Presses one button at most. For every frame.</summary>
    public void Act()
    {
        if (_combat.ActiveEnemies.Length == 0 || _combat.IsDecided || game.Service<IPartyService>().LocalPlayerPartyValue is not { } party) return;
        if (_room != (_room = game.Service<EncounterService>().CurrentEncounterValue)) Fights.Add(new FoughtFight(_combat.ActiveEnemies[0].Name));
        var fight = Fights[^1];
        fight.Note(party.Members, isAsked: GreatBlows.IsAnyWoundUp(_combat) || GreatBlows.FindForetold(_combat) != null
            || Array.Exists(_combat.ActiveEnemies, foe => GreatBlows.InvitesCards(foe, _combat)));
        if (answers == 0 || GameTime.Scale == 0 || GameTime.Seconds < _lastPress + BetweenPresses
            || party.Object.Get<PlayerController>() is not { } hand) return;
        if (!IsSeen<CombatCharacterPanelViewModel>()) return;
        if (Choose(party.Members) is >= 0 and var slot) hand.TriggerAbility(slot);
        else if (IsSeen<PotionButton>() && IsAnybodyBelow(InDanger, party.Members) && party.PotionAbilitiesValue is [{ } potion, ..]
            && potion.CanCast(target: null))
        {
            hand.TriggerPotion(0);
            fight.Potions++;
        }
        else return;
        _lastPress = GameTime.Seconds;
    }

    /// <summary>The first lessons hide what they have not spoken of, and nobody presses that.</summary>
    private static bool IsSeen<T>() where T : Behaviour => GameLoop.Current.Scenes.FindAll<T>().Any(static button => button.Object.ActiveInScene);

    /// <summary>Whether the bar still holds the answer to what was announced, if this hero's card is pressed before.</summary>
    private static bool LeavesEnough(Character hero, Character[] heroes, Ability next) =>
        hero.OwningParty!.Mana - hero.AbilitySet.Card?.ManaCost >= heroes.Where(other => !other.Stats.IsDead && GreatBlows.IsMeantFor(other, next))
            .Min(static other => other.AbilitySet.Card?.ManaCost);

    private static bool IsHurt(Character hero) => !hero.Stats.IsDead && hero.Stats.HealthShare < Hurt;

    private static bool IsAnybodyBelow(float share, Character[] heroes) =>
        Array.Exists(heroes, hero => !hero.Stats.IsDead && hero.Stats.HealthShare < share);

    private static int Find(Character[] heroes, Func<Character, Ability, bool> fits) =>
        Array.FindIndex(heroes, hero => !hero.Stats.IsDead && hero.ReadyCard is { } card && fits(hero, card));

    /// <returns>Whose card to press; -1 for nobody's.</returns>
    private int Choose(Character[] heroes)
    {
        foreach (var blow in GreatBlows.FindWoundUp(_combat))
        {
            if (!_minds.TryGetValue(blow, out var mind) || mind.BegunAt != blow.BegunAt)
                _minds[blow] = mind = (blow.BegunAt, _random.NextSingle() < answers);
            if (mind.Answers && GameTime.Seconds > blow.BegunAt + Reaction && !GreatBlows.IsAnswered(blow, heroes)
                && Find(heroes, (_, card) => GreatBlows.Stops(card, blow)) is >= 0 and var answer) return answer;
        }
        if (isGreedy) return Find(heroes, static (hero, _) => hero.Config.Role != CharacterRole.Healer || hero.OwningParty!.Members.Any(IsHurt));
        if (GameTime.Seconds < _lastPress + Looks || GreatBlows.IsAnyWoundUp(_combat)) return -1;
        var next = GreatBlows.FindForetold(_combat);
        bool IsFree(Character hero) => next == null || (!GreatBlows.IsMeantFor(hero, next) && LeavesEnough(hero, heroes, next));
        if (IsAnybodyBelow(Hurt, heroes)
            && Find(heroes, (hero, _) => hero.Config.Role == CharacterRole.Healer && IsFree(hero)) is >= 0 and var healer) return healer;
        int open = Find(heroes, (hero, card) => IsFree(hero) && Array.Exists(_combat.ActiveEnemies,
            foe => !foe.IsDead && GreatBlows.FindOpening(foe) != null && GreatBlows.UsesOpening(card, foe, _combat)));
        return open >= 0 ? open : Find(heroes, (hero, _) => hero.Config.Role != CharacterRole.Healer && IsFree(hero));
    }
}

/// <summary>How close one fight was.</summary>
/// <param name="foe">Who was seen first.</param>
public sealed class FoughtFight(string foe)
{
    private readonly double _begun = GameTime.Seconds;
    private double _lastAsked = GameTime.Seconds;

    public string Foe => foe;
    public float Seconds { get; private set; }

    /// <summary>The least share of health that anybody had, and how many had fallen at the end.</summary>
    public float Lowest { get; private set; } = 1;
    public int Fallen { get; private set; }
    public bool IsLost { get; private set; }
    public int Potions { get; internal set; }

    /// <summary>The most seconds in which no foe asked for anything, was about to, or stood open.</summary>
    public float Quiet { get; private set; }

    internal void Note(Character[] heroes, bool isAsked)
    {
        if (isAsked) _lastAsked = GameTime.Seconds;
        Quiet = MathF.Max(Quiet, (float)(GameTime.Seconds - _lastAsked));
        Seconds = (float)(GameTime.Seconds - _begun);
        Lowest = MathF.Min(Lowest, heroes.Min(static hero => hero.Stats.HealthShare));
        Fallen = heroes.Count(static hero => hero.Stats.IsDead);
        IsLost = Fallen == heroes.Length;
    }
}
