using Engine.Content;
using Fights;
using Talvik.Encounters;

namespace Readability;

/// <summary>A room and who waits in it, by their names below "scenes/rooms" and "fights".</summary>
internal sealed record Meeting(string Room, string Fight)
{
    private const string Rooms = "scenes/rooms/";

    private static readonly (string Name, string Crowd, string MiniBoss, string OtherLair, string Boss)[] Realms =
    [
        ("haunted-house", "full-house", "sir-rattle", "lair-landing", "landlord"),
        ("crypt", "full-band", "hall-monitor", "lair-bath", "count-attendance"),
        ("frozen-mountain", "full-slope", "snow-plough", "lair-wash", "madame-avalanche"),
        ("wild-desert", "full-sandpit", "substitute-sphinx", "lair-crossword", "sandmaster"),
    ];

    private static readonly string[] Friends = ["bruna", "pim", "odell"];

    /// <summary>Three of them stand around whoever they fight.</summary>
    private static readonly string[] HandToHand = ["bruna", "rook", "pim", "kez", "odell"];

    private static readonly string[] RoomsWithFights = ["entrance", "fight", "lair", "parlour", "stop", "throne", "trial", "boss", "vault"];

    public static IEnumerable<Meeting> CrowdsAndBosses => Realms.SelectMany(static of => (Meeting[])
    [
        new($"{of.Name}/fight", $"{of.Name}/{of.Crowd}"),
        new($"{of.Name}/vault", $"{of.Name}/{of.Crowd}"),
        new($"{of.Name}/throne", $"{of.Name}/{of.Boss}"),
    ]);

    /// <summary>Bosses and mini-bosses as a player comes to them: three friends meet the first three, then a full squad.</summary>
    public static IEnumerable<Meeting> BossesOnTheWay =>
    [
        new("haunted-house/last-lair", "opening-run/sir-rattle") { Heroes = Friends, Level = 0, Power = 120 },
        new("haunted-house/lair", "haunted-house/family-trunk-and-bunny") { Heroes = Friends, Level = 1, Power = 140 },
        new("haunted-house/throne", "haunted-house/landlord") { Heroes = Friends, Level = 1, Power = 160 },
        new("crypt/throne", "crypt/count-attendance") { Heroes = HandToHand },
        new("frozen-mountain/throne", "frozen-mountain/madame-avalanche") { Heroes = HandToHand },
        new("wild-desert/lair", "wild-desert/substitute-sphinx") { Heroes = HandToHand },
        new("wild-desert/throne", "wild-desert/sandmaster") { Heroes = HandToHand },
        .. from realm in Realms
           from place in ((string Room, string Boss)[])
               [("lair", realm.MiniBoss), (realm.OtherLair, realm.MiniBoss), ("throne", realm.Boss)]
           select new Meeting($"{realm.Name}/{place.Room}", $"{realm.Name}/{place.Boss}"),
    ];

    /// <summary>Each fight of a realm with four foes or more, or with a mini-boss who does not come alone.</summary>
    public static IEnumerable<Meeting> OrdinaryCrowds(FightGame game) =>
        from realm in Realms
        from fight in game.Assets.All<EncounterEvent>()
            .Select(static fight => (Name: fight.AssetName["fights/".Length..], Foes: fight.AllEnemies().Count()))
        where fight.Name.StartsWith($"{realm.Name}/") && (fight.Foes >= 4 || fight.Name.Contains($"{realm.MiniBoss}-and-"))
        orderby fight.Name
        from room in (string[])["fight", "lair", "vault"]
        select new Meeting($"{realm.Name}/{room}", fight.Name) { Power = 1900, Heroes = room == "vault" ? [] : HandToHand };

    /// <summary>Who fights. Left out, five are drawn.</summary>
    public string[] Heroes { get; private init; } = [];
    public int Level { get; private init; } = 8;

    /// <summary>The room's. A little above the squad's, so that the foes last.</summary>
    public int Power { get; init; } = 1300;

    public string Realm => Fight.Split('/')[0];

    public bool IsBoss => Room.EndsWith("throne");

    /// <summary>Each with its boss, or the fullest fight of its realm or side path. The tower borrows one.</summary>
    public static IEnumerable<Meeting> InEveryRoom(FightGame game)
    {
        var fights = game.Assets.All<EncounterEvent>().Where(static fight => fight.AssetName.StartsWith("fights/"))
            .OrderByDescending(static fight => fight.AllEnemies().Count())
            .Select(static fight => fight.AssetName["fights/".Length..]).ToArray();
        return game.Assets.All<SceneTemplate>().Select(static scene => scene.AssetName).Order()
            .Where(static name => name.StartsWith(Rooms) && RoomsWithFights.Any(Path.GetFileName(name).StartsWith))
            .Select(static name => name[Rooms.Length..])
            .Select(room => CrowdsAndBosses.FirstOrDefault(known => known.Room == room)
                ?? new Meeting(room, Array.Find(fights, fight => fight.Split('/')[0] == room.Split('/')[0]) ?? fights[0]));
    }
}
