using Engine.Content;
using Talvik.Encounters;

namespace Talvik.Fight;

/// <summary>How hard foes make it for players.</summary>
public sealed class DangerConfig : Asset
{
    /// <summary>With fewer fights a run is one for beginners.</summary>
    private const int FullRun = 4;

    /// <summary>
    /// How much foes dare in a run's first fight, where players look round and learn what is new, and in its last. What they miss there is to be the
    /// worst of the run.
    /// </summary>
    public float FirstDare, LastDare;

    /// <summary>How much later in a run than evenly it rises. Below 1 the second fight is a bold one already.</summary>
    public float Later;

    /// <summary>The same two on the first evenings: players first learn what there is to answer.</summary>
    public float BeginnersDare, BeginnersLater;

    /// <summary>How much more they dare there from fight to fight of a run with only a few, and never everything.</summary>
    public float BeginnersStep;

    /// <summary>How much those dare who are met beside the main way.</summary>
    public float BranchDare;

    /// <summary>
    /// How much of their boldness beyond the usual remains where foes are as weak as <see cref="Usual"/>, and where they are as strong as
    /// <see cref="Grim"/>: late squads have an answer to everything, and early ones lack half of them.
    /// </summary>
    public float BoldnessOfUsual, BoldnessOfGrim;

    /// <summary>How much of their boldness beyond the usual goes into their great blows, too: the last ones of a run are the worst.</summary>
    public float Daring;

    /// <summary>
    /// How much of it goes into the health of foes, of mini-bosses and of great bosses. By then squads have charged their best cards, and have found
    /// things that help: there has to be somebody left to use them on, and who leads a fight is to have time for all of their tricks.
    /// </summary>
    public float Stamina, StaminaOfMiniBosses, StaminaOfBosses;

    /// <summary>
    /// By how much longer foes last who are gentle: a fight of the first evenings is to be a few choices long, and is no harder for that.
    /// </summary>
    public float Lasting, LastingOfBosses;

    /// <summary>
    /// The share of their usual health that foes have where players have read that the fight is easy: it is decided, so two or three answers are to
    /// end it, however bold they would be. Mini-bosses still show all their tricks, and great bosses are never outgrown.
    /// </summary>
    public float Outgrown, OutgrownOfMiniBosses;

    /// <summary>
    /// How many times as much health great bosses have as cards make up for, after the first evenings: they are to last longer than whoever was met
    /// before them, in every hand.
    /// </summary>
    public float BeyondCards;

    /// <summary>
    /// The share of its full health that each right answer costs a great boss, and on the first evenings, where fewer cards follow into the opening.
    /// </summary>
    public float Bite, BeginnersBite;

    /// <summary>By how much more than others the great blows of foes take who also ask for two things in a row.</summary>
    public float Heavier;

    /// <summary>
    /// The power of foes as a share of the squad's up to which they are no danger beyond the usual, and how steeply it rises from there.
    /// </summary>
    public float UsualPower, Steepness;

    /// <summary>The power of foes up to which they press as usual, and from which on they press as hard as they ever do.</summary>
    public float Usual, Grim;

    /// <summary>By how much more great blows take then.</summary>
    public float Harder;

    /// <summary>However strong and grim they are, most great blows leave something.</summary>
    public float GreatestMight;

    /// <summary>By how much the limit rises of what one of a mini-boss takes at once, if its friends also ask for two things in a row.</summary>
    public float Greater;

    /// <summary>
    /// How much of their boldness beyond the usual goes into the limit of those who lead no fight. One press that comes late in the second room is not
    /// to be the worst moment of a run.
    /// </summary>
    public float Rising;

    /// <summary>The most that this ever is for mini-bosses, and for those who lead no fight: one word missed is to cost no run.</summary>
    public float MostOfMiniBosses, MostOfOthers;

    /// <summary>The same for great bosses, who mostly strike everybody at once: whoever is well survives one of them, and hardly two.</summary>
    public float MostOfBosses;

    /// <summary>The most that it is where players have read that the fight is easy: whoever believes that is not to lose a hero by one word.</summary>
    public float MostOfEasy;

    /// <summary>
    /// The share of a hero's health that plain blows take in a second at most, and on the first evenings: what makes players heal between great ones.
    /// </summary>
    public float Wearing, BeginnersWearing;

    /// <summary>
    /// How many times as much it is in the fight with a great boss. There wounds add up: to heal now is to lack that card for the next great blow.
    /// </summary>
    public float WearingOfBosses;

    /// <summary>The same on the first evenings, where squads heal less and answer less: somebody is to be nearly down there, too.</summary>
    public float BeginnersWearingOfBosses;

    /// <summary>What every second blow of a great boss takes: somebody who is well may bear it, and keep their mana for the next.</summary>
    public float Bearable;

    /// <summary>The most that a foe takes whom players were to wait for, and did not. In a storm there is no such limit.</summary>
    public float Trap;

    /// <summary>
    /// The share of their health below which two of them ask for different things in a row: by then players have seen who is there.
    /// </summary>
    public float PairsBelow;

    /// <summary>The share of the usual time after which those ask again who also ask for two things in a row.</summary>
    public float Patience;

    /// <summary>How much sooner they do the more they dare.</summary>
    public float Haste;

    /// <summary>The share of the usual mana that plain hits bring against them.</summary>
    public float Breath;

    /// <summary>By how much more bursts take from them: two cards that players have planned are worth more than two single hits.</summary>
    public float Bursting;

    internal void Embolden(List<EncounterConfig> rooms)
    {
        var way = rooms.FindAll(static room => room is { IsBranch: false, IsPeaceful: false });
        foreach (var (place, room) in way.Index())
        {
            int before = room.Type == EncounterType.Treasure ? Math.Max(0, place - 1) : place; // a prize is to cost less than a boss
            room.Boldness = BoldnessAt(before, way.Count, room.IsGentle);
        }
        foreach (var room in rooms.Where(static room => room.IsBranch)) room.Boldness = BranchDare; // its door warns of them
    }

    /// <param name="place">Among the fights of a run's main way, from 0.</param>
    /// <param name="fights">How many these are.</param>
    /// <param name="isGentle">Whether this is one of the first evenings.</param>
    public float BoldnessAt(int place, int fights, bool isGentle = false)
    {
        if (fights < FullRun) return BeginnersDare + place * BeginnersStep;
        var (first, later) = isGentle ? (BeginnersDare, BeginnersLater) : (FirstDare, Later);
        return first + (LastDare - first) * MathF.Pow(place / (fights - 1f), later);
    }
}
