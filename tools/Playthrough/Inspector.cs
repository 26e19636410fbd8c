/*
 * Compares the running game with rules that must hold, reading its services, scenes, screen texts
 * and save, and throws InvalidOperationException at the first breach. Callers choose the check
 * that suits the moment: CheckCourtyard demands normal time and no run, so it would fail in the
 * middle of one. A restart is tested in two steps: the list from Belongings is taken before it and
 * handed to CheckBelongings afterwards.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine.Cameras;
using Engine.Objects;
using Engine.Rendering;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Worlds;

namespace Playthrough;

/// <summary>Looks for what must never be, and throws when it finds it. It changes nothing in the game.</summary>
internal sealed partial class Inspector(Sitting game)
{
    private const int LargestSquad = 5;

    private readonly DrawList _picture = new();
    /// <summary>
    /// The save text examined last, so that an unchanged save is not parsed again at each call.
    /// </summary>
    private string? _checkedSave;

    /// <summary>Nothing in the save is negative or no number, and no text on the screen is filled in wrongly.</summary>
    public void CheckValues()
    {
        if (game.SavedText is { } save && save != _checkedSave && FindBadValue(JsonNode.Parse(_checkedSave = save)) is { } bad)
            throw new InvalidOperationException($"The save holds {bad} at {bad.GetPath()}.");
        if (game.Ui.Texts().Find(BadText().IsMatch) is { } text) throw new InvalidOperationException($"The screen shows \"{text}\".");
    }

    /// <summary>The interface can be drawn.</summary>
    public void CheckPicture()
    {
        game.Host.Draw(_picture);
        // One test covers both coordinates, since NaN or infinity in either makes the sum NaN or
        // infinite.
        foreach (var corner in _picture.Corners) Check(float.IsFinite(corner.Position.X + corner.Position.Y), "A corner is no number.");
    }

    public void CheckPositions()
    {
        foreach (var root in game.Loop.Scenes.All.SelectMany(static scene => scene.Roots)) CheckPositions(root);
    }

    public void CheckFight()
    {
        Check(game.Service<CameraSteps>().Main != null, "No camera looks at the room.");
        // Foes may be active while an encounter is on; outside of one the list must be empty.
        Check(game.Service<EncounterService>().InEvent || game.Service<CombatService>().ActiveEnemies.Length == 0,
            "The fight counts as over, but a foe fights on.");
    }

    /// <summary>Nothing of a run reaches into the courtyard, and the heroes keep to their rules.</summary>
    public void CheckCourtyard()
    {
        Check(game.Loop.Clock.Scale == 1, $"Time runs at {game.Loop.Clock.Scale} in the courtyard.");
        // Scenes that last are left out of the count. Exactly one other must remain, so none at
        // all fails too.
        Check(game.Loop.Scenes.All.Count(static scene => !scene.Lasts) == 1, "Another scene is left over in the courtyard.");
        Check(game.Service<CameraSteps>().Main != null, "No camera looks at the courtyard.");
        Check(!game.Service<DungeonService>().IsInRun, "A run goes on in the courtyard.");
        var (roster, squad) = (game.Service<CharacterService>(), game.Service<SquadService>().CurrentSquadCharacters);
        // Intersect drops duplicates, so this catches a hero listed twice as well as a locked one:
        // A, A, B with both unlocked gives 2 against 3. An empty squad passes.
        Check(squad.Count <= LargestSquad && squad.Intersect(roster.UnlockedCharacters).Count() == squad.Count,
            $"The squad is {string.Join(", ", squad.Select(static hero => hero.Name))}.");
        foreach (var (hero, state) in roster.AllStates)
        {
            // If the stats, the rank table or the rank is missing, the cap is null and the
            // comparison false, so such a hero fails as well. A level equal to the cap passes.
            Check(state.Level <= hero.StatsConfig?.RankConfig?.GetRank(state.Rank)?.LevelCap, $"{hero.Name} is beyond the rank's cap.");
            Check(game.Service<SkillTreeService>().GetSkillPoints(hero) >= 0, $"{hero.Name} owes skill points.");
        }
    }

    /// <summary>What has to outlast a restart, a line for each thing.</summary>
    public List<string> Belongings() =>
    [
        $"player level {game.Service<IPlayerService>().PlayerLevel}",
        $"squad {string.Join(' ', game.Service<SquadService>().CurrentSquadCharacters.Select(static hero => hero.Name).Order())}",
        .. game.Service<InventoryService>().Items().Select(static item => (item.Key.AssetName, Count: item.Value))
            .Concat(game.Service<PotionsService>().Drunk.Select(static potion => (potion.AssetName, Count: 1))).GroupBy(static item => item.AssetName)
            .Select(static same => (Name: same.Key, Count: same.Sum(static item => item.Count)))
            .Where(static item => item.Count != 0).Select(static item => $"{item.Count} {item.Name}"),
        .. game.Service<CharacterService>().AllStates.Select(hero => $"{hero.Key.Name}: {(hero.Value.Unlocked ? "found" : "missing")}, "
            + $"level {hero.Value.Level}, rank {hero.Value.Rank}, {hero.Value.Tokens} tokens, "
            + $"{game.Service<SkillTreeService>().GetSkillPoints(hero.Key)} points"),
        .. game.Service<WorldDefinitionDatabase>().GetAllContents()
            .Select(world => $"{world.Name} at {game.Service<DungeonService>().GetDungeonState(world.DungeonDefinition).EvolutionLevel}"),
    ];

    public void CheckBelongings(List<string> before)
    {
        // Lines are compared as a set, so their order does not matter. Potions already drunk are
        // added to those in the inventory under the same name: 2 kept and 1 drunk make a count of
        // 3 on either side.
        var now = Belongings();
        Check(now.ToHashSet().SetEquals(before),
            $"Before the restart: {string.Join(", ", before.Except(now))}. After it: {string.Join(", ", now.Except(before))}.");
    }

    /// <summary>
    /// The message is put together before the call even when the check holds, so whatever it reads
    /// must be readable then too.
    /// </summary>
    private static void Check(bool holds, string otherwise)
    {
        if (!holds) throw new InvalidOperationException(otherwise);
    }

    private static void CheckPositions(SceneObject part)
    {
        // An inactive part ends the descent, so nothing below it is checked.
        if (!part.Active) return;
        var position = part.Transform.Position;
        // Thrown directly rather than through Check, so that the text is built only for a bad
        // position and not for each part of the scene.
        if (!float.IsFinite(position.X + position.Y + position.Z)) throw new InvalidOperationException($"'{part}' stands at {position}.");
        foreach (var child in part.Children) CheckPositions(child);
    }

    /// <summary>
    /// Searches depth first and returns the offending node itself, from which the caller gets the
    /// path. A JSON null counts as fine.
    /// </summary>
    private static JsonNode? FindBadValue(JsonNode? node) => node switch
    {
        JsonObject record => record.Select(static field => FindBadValue(field.Value)).FirstOrDefault(static bad => bad != null),
        JsonArray list => list.Select(FindBadValue).FirstOrDefault(static bad => bad != null),
        _ => node != null && BadValue().IsMatch(node.ToString()) ? node : null,
    };

    /// <summary>
    /// Tested against a whole value, text as well as numbers: "-0.5" and "NaN" match, while "-" or
    /// a word that merely begins with NaN does not.
    /// </summary>
    [GeneratedRegex(@"^(-\d|NaN$|-?Infinity$)")]
    private static partial Regex BadValue();

    /// <summary>
    /// Finds number words anywhere, unfilled placeholders such as "{0", negative amounts as in
    /// "x-3", "-2/5" or "-4s", and type names shown in place of text. A plain "-5" passes.
    /// </summary>
    [GeneratedRegex(@"NaN|Infinity|∞|\{\d|x-\d|-\d+/\d|-\d+[:hms]\b|Talvik\.\w|System\.\w")]
    private static partial Regex BadText();
}
