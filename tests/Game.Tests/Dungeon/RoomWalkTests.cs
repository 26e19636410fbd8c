using Engine.Content;
using Engine.Figures.Recipes;
using R3;
using Talvik.Common.Objects;
using Talvik.Encounters;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Squad;

namespace Game.Tests.Dungeon;

public class RoomWalkTests
{
    [Fact]
    public void Five_heroes_get_through_every_room_and_out_of_its_last_door()
    {
        using var play = Play.Scene("dungeon", prepare: game =>
        {
            var assets = game.Service<ContentLibrary>();
            var heroes = assets.All<CharacterConfig>().Take(5).ToList();
            game.Service<SquadService>().SetSquadCharacters(heroes, false);
            game.Service<EncounterService>().SetEncounter(new EncounterConfig { Scene = Rooms(game).First() }, startNewEncounter: true);
        });
        var (encounters, navigation) = (play.Service<EncounterService>(), play.Service<NavigationService>());
        using var choosing = navigation.ObserveNavigationScreenModel().WhereNotNull()
            .Subscribe(screen => screen.NavigationButtons[^1].OnClicked!());
        PartyNavNode? node = null;
        List<string> blocked = [];
        using var watching = navigation.ObserveActivePartyNode.Subscribe(active =>
        {
            node = active;
            if (node.Exists() && node.NodeType != PartyNodeType.End) blocked.AddRange(SlotsOffTheFloor(play, node));
        });
        play.For(1);
        Assert.Equal(5, play.Service<IPartyService>().LocalPlayerPartyValue!.Members.Length);

        foreach (var scene in Rooms(play))
        {
            // Loot on the floor keeps the party from leaving, so that the test can send it to the next room itself.
            encounters.SetEncounter(new EncounterConfig { Scene = scene, Transitions = [new()] }, startNewEncounter: false);
            play.Until(() => play.Place.Name == scene.AssetName && node.Exists() && node.NodeType == PartyNodeType.End, seconds: 15);
            encounters.ModifyLootAmountInScene(1);
            bool arrived = false;
            using var arriving = node!.ObserveNodeCompleted.Subscribe(done => arrived = done);
            play.Until(() => arrived, seconds: 5); // whoever stands in the way lets the others through
        }
        Assert.True(blocked.Count == 0, string.Join('\n', blocked));
    }

    [Fact]
    public void What_a_recipe_tells_is_the_same_read_as_built()
    {
        var book = RecipeBook.Load(Path.Combine(Play.Content, "figures"));
        foreach (string room in (string[])["room.house.vault.attic", "room.side.ski-lift.shrine", "room.crypt.throne"])
            Assert.Equal(new RecipeBuilder(book, 0.3f).Build(room).Info, new RecipeInfo(book).Of(room));
    }

    /// <summary>Places of the party at this node that lie in a prop or in a wall.</summary>
    private static IEnumerable<string> SlotsOffTheFloor(Play play, PartyNavNode node)
    {
        var party = play.Service<IPartyService>().LocalPlayerPartyValue!;
        for (int i = 0; i < party.Members.Length; i++)
        {
            var slot = party.Formation.GetPartyMemberPosition(party.Members, node.PartyTransform, i).Position;
            play.Loop.Crowd.Floor.TryNearest(slot, 5, out var nearest);
            if (Vector3.Distance(slot, nearest) > 0.1f) yield return $"{play.Place.Name}/{node.Object.Name}: hero {i + 1} at {slot}, floor at {nearest}";
        }
    }

    private static IEnumerable<SceneTemplate> Rooms(Play play) => play.Service<ContentLibrary>().All<SceneTemplate>()
        .Where(static scene => scene.Root.GetBelow<RoomSet>(withInactive: true) != null && !scene.AssetName.Contains("/plans/")
            && scene.AssetName.StartsWith("scenes/rooms/"));
}
