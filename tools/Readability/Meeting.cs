using Engine.Content;
using Fights;
using Talvik.Encounters;

namespace Readability;

/// <summary>A room and who waits in it, by their names below "scenes/rooms" and "fights".</summary>
internal sealed record Meeting(string Room, string Fight)
{
    private const string Rooms = "scenes/rooms/";

    private static readonly (string Realm, string Crowd, string Boss)[] Realms =
    [
        ("haunted-house", "full-house", "landlord"), ("crypt", "full-band", "count-attendance"),
        ("frozen-mountain", "full-slope", "madame-avalanche"), ("wild-desert", "full-sandpit", "sandmaster"),
    ];

    private static readonly string[] RoomsWithFights = ["fight", "lair", "parlour", "stop", "throne", "trial", "boss"];

    public static IEnumerable<Meeting> CrowdsAndBosses => Realms.SelectMany(static of => (Meeting[])
        [new($"{of.Realm}/fight", $"{of.Realm}/{of.Crowd}"), new($"{of.Realm}/throne", $"{of.Realm}/{of.Boss}")]);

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
