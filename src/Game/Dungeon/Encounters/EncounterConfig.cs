using Engine.Content;
using Talvik.Abilities;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Generation;
using Talvik.Navigation;

namespace Talvik.Encounters;

/// <summary>One room of a run, and the rooms behind its doors.</summary>
public sealed class EncounterConfig : Asset
{
    /// <summary>
    /// How much more power than others the foes of a fight seem to have that costs e times as much, and the least that they can seem to have.
    /// </summary>
    private const float CostWorth = 0.55f, LeastWorth = 0.4f;

    /// <summary>The power of their boldness by which it grows.</summary>
    private const float BoldnessCosts = 0.3f;

    /// <summary>By how much more than the foes behind the other door guards of more loot seem to have.</summary>
    private const float LootWorth = 1.08f;

    /// <summary>The most power that they get on top for that, as a factor.</summary>
    private const float MostSupport = 3;

    /// <summary>The level of a realm from which its foes press more, and the one from which squads have mostly outgrown its power.</summary>
    private const int KnownWell = 4, Outgrown = 7;

    /// <summary>The least share of its realm's power that a plain fight is worth there, and the most power that its foes get for that, as a factor.</summary>
    private const float LeastOfOutgrown = 0.85f, MostBacking = 1.7f;

    public SceneTemplate? Scene;

    /// <summary>The title shown on entering the room.</summary>
    public string LevelDisplayName = "";
    public bool ShowRoomTitleSequence = true;
    public EncounterType Type;

    /// <summary>The power level of the room's foes.</summary>
    public int PowerLevel;

    /// <summary>The most that its foes may seem to have: what players have read of the realm holds for each of its rooms.</summary>
    public int MostThreat = int.MaxValue;

    /// <summary>How much its foes dare at once, as a share of what is usual.</summary>
    public float Boldness = 1;

    /// <summary>How much such a fight takes out of a rested squad, beside the middle one of all.</summary>
    public float Cost = FightCosts.Usual;

    /// <summary>How often two of its foes ask for different things in a row.</summary>
    public int Pairs;

    /// <summary>They strike no harder for that.</summary>
    public bool IsGentle;

    /// <summary>The next rooms: first those of the main way, then those of branches.</summary>
    public List<EncounterConfig> Transitions = [];

    /// <summary>The run ends behind it.</summary>
    public bool IsLast => Transitions.Count == 0;

    /// <summary>Whichever way the squad takes from here, only the fight at the end of the run is left.</summary>
    public bool IsBeforeLastFight => !IsLast
        && Transitions.TrueForAll(static next => next.IsLast || (next.IsPeaceful && next.IsBeforeLastFight));

    /// <summary>The fight, if there is one.</summary>
    public EncounterEvent? Event;

    /// <summary>Something among the foes that does not fight: what comes of it lies with the player's cards.</summary>
    public EnemyConfig? Wildcard;

    /// <summary>The great blow with which the fight begins. None where the foes settle that by themselves.</summary>
    public FirstWord? FirstWord;
    public EncounterReward EncounterReward;

    /// <summary>Cast on everybody in the room.</summary>
    public Ability? EncounterEffect;
    public DialogueGraph? Dialogue;

    /// <summary>What is said when the fight is won for the first time.</summary>
    public DialogueGraph? Afterword;

    /// <summary>Which door leads where.</summary>
    public Dictionary<RoomTransition, EncounterConfig> DoorTransitionMapping = [];

    /// <summary>The room is shown on the map, but cannot be chosen.</summary>
    public bool Locked;

    /// <summary>The realm's quest can be advanced in this room.</summary>
    public bool IsQuestRoom;

    /// <summary>The realm's level from which the room is open.</summary>
    public int? EvolutionLevelRequired;
    public string? NavigationTextOverride;
    public TransitionDirection Direction = TransitionDirection.Middle;

    /// <summary>The room's position in the layout, such as "2.1". Several rooms may share one: compare rooms by their ID.</summary>
    public string? RoomID;
    public DungeonTheme? Theme;
    [Authored] private bool _isBranch;
    private Guid? _guid;

    /// <summary>How much more power than others on the main way its foes have, as a factor.</summary>
    private float _backing = 1;

    public Guid ID => _guid ??= Guid.NewGuid();
    public bool IsBranch => _isBranch;

    /// <summary>Has a chest with something in it.</summary>
    public bool HasReward => EncounterReward is { VisualChestPrefab: not null, LootTable: not null };

    /// <summary>Whoever leaves the main way or meets a boss asks for more, and so does a realm that players know well.</summary>
    /// <param name="level">Of the realm, from 0.</param>
    public static int PairsIn(EncounterType type, bool isBranch, int level) =>
        type == EncounterType.Boss ? 2 : 1 + (isBranch || type == EncounterType.MiniBoss ? 1 : 0) + (level >= KnownWell ? 1 : 0);

    public void SetIsBranch(bool isBranch) => _isBranch = isBranch;

    /// <summary>The room behind the door of an exit node; none without a door, or when no room is mapped to its id.</summary>
    public EncounterConfig? RoomBehind(PartyNavNode exit) => exit.ExitTransform.Object.Get<DungeonDoor>() is { } door
        ? DoorTransitionMapping.FirstOrDefault(entry => entry.Key.DoorId == door.DoorId).Value
        : null;

    /// <summary>Everybody who waits there, each kind once, the wildcard last.</summary>
    public IEnumerable<EnemyConfig> AllFoes() => (Event?.AllEnemies() ?? []).Append(Wildcard).OfType<EnemyConfig>().Distinct();

    /// <summary>
    /// The great blows with which its fight could begin. A great boss begins as it always does, and so does a wildcard that can.
    /// </summary>
    public List<FirstWord> PossibleFirstWords()
    {
        var words = GreatBlows.FirstWordsOf(AllFoes()).ToList();
        return words.Find(word => word.Foe.IsBoss || word.Foe == Wildcard) is { } only ? [only] : words;
    }

    /// <summary>How many rooms further on its way heals: 0 if it does so itself. None if the way no longer does.</summary>
    public int? RoomsToRest => Type == EncounterType.Healing ? 0 : Transitions.FirstOrDefault()?.RoomsToRest + 1;

    /// <summary>Nobody waits there for a fight.</summary>
    public bool IsPeaceful => Event == null;

    /// <summary>
    /// What the fight is worth: the power that usual foes would need to take as much out of a squad. Foes with the same power can be twice as
    /// dangerous as others.
    /// </summary>
    public int Danger => InTens(PowerLevel * Worth);

    /// <summary>The same, as players read it.</summary>
    public int ThreatLevel => Math.Min(Danger, MostThreat);

    private float Worth =>
        MathF.Max(1 + CostWorth * MathF.Log(Cost * MathF.Pow(Boldness, BoldnessCosts) / FightCosts.Usual), LeastWorth);

    /// <summary>Late in the game one great trick would end the weakest of plain fights. Bosses great and small need no help.</summary>
    /// <param name="level">Of the realm, from 0.</param>
    internal void BackFoes(int level)
    {
        if (level >= Outgrown && !IsBranch && Type is (EncounterType.Combat or EncounterType.Treasure))
            _backing = Math.Clamp(LeastOfOutgrown / Worth, 1, MostBacking);
    }

    /// <param name="power">Of the main way.</param>
    internal void SetPower(int power) => PowerLevel = (int)(power * _backing);

    /// <summary>
    /// Whoever guards more loot beside the main way is more dangerous than the foes behind the other door: a fork with the weaker foes and the better
    /// loot on one side is no choice.
    /// </summary>
    /// <param name="power">Of those behind the other door.</param>
    internal void KeepUpWith(EncounterConfig beside, int power)
    {
        PowerLevel = (int)Math.Clamp(LootWorth * power * beside._backing * beside.Worth / Worth, PowerLevel, MostSupport * PowerLevel);
        MostThreat = InTens(LootWorth * power);
    }

    /// <summary>
    /// Players can pick something there: in treasure rooms and after mini-bosses, unless the next room holds nothing but such a choice. Two in a
    /// row are one too many.
    /// </summary>
    public bool HasFinds => !IsLast && (Type == EncounterType.Treasure || (Type == EncounterType.MiniBoss
        && !Transitions.Exists(static next => next is { Type: EncounterType.Treasure, IsPeaceful: true, IsBranch: false })));

    public bool HasBoss() => Event?.AllEnemies().Any(enemy => enemy.IsBoss) == true;

    /// <summary>The number of slots in both rows, empty ones too.</summary>
    public int EnemiesCount() => Event == null ? 0 : Event.FrontRowObjects.Length + Event.BackRowObjects.Length;

    private static int InTens(float power) => (int)MathF.Ceiling(power / 10) * 10;
}
