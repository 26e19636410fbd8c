/*
 * Walks from the realms tab into the previews, first as a beginner, then with the squad's screens,
 * and at last through each world at each of its levels. The raise in player level comes after the
 * beginner's stops, which need closed realms.
 */
using Talvik.Host;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Worlds;

namespace Tours;

/// <summary>
/// Everything between the courtyard and a run: the realms, the preview with its popups and the squad, at every realm level.
/// </summary>
public sealed class RealmsTour(WindowlessGame game, Action<string> look) : Tour(game, look)
{
    private DungeonService Dungeons => Game.Service<DungeonService>();

    public override void Walk()
    {
        WalkAsBeginner();
        PickSquad();
        Pass("preview/back");
        Game.Service<IPlayerService>().DebugModifyPlayerLevel(20);
        Game.For(8); // one realm after the other opens
        Look("realms-open");
        foreach (var world in Game.Service<WorldDefinitionDatabase>().GetAllContents()) WalkThroughLevels(world);
    }

    private void WalkAsBeginner()
    {
        Look("realms-new", "tabs/realms");
        Look("preview-new", "haunted-house/card");
        Look("lineup", "foes/first");
        Pass("lineup/panel/close");
        Look("quests-new", "view/quests");
        Pass("quests/panel/close");
    }

    /// <summary>
    /// The loop empties the squad by clicking the first seat that still holds a hero. It ends only
    /// because such a click takes the hero out.
    /// </summary>
    private void PickSquad()
    {
        var roster = Game.Service<CharacterService>();
        foreach (var hero in roster.AllCharacters) roster.FreeUnlockCharacter(hero);
        Look("squad", "squad/edit");
        Look("element-chart", "stage/rating/elements");
        Pass("element-chart/panel/close");
        Look("power", "head/info");
        Pass("power-info/panel/close");
        while (Game.Ui.TryFind("squad/stage/slots/squad-seat/seat/hero") != null) Pass("squad/stage/slots/squad-seat/seat");
        Look("squad-empty");
        Pass("squad/back");
    }

    private void WalkThroughLevels(WorldDefinition world)
    {
        var realm = world.DungeonDefinition!;
        string name = VariantPrefix + Path.GetFileName(world.AssetName);
        Game.Service<LevelEntryService>().ShowDungeonPreview(realm, world);
        // Looks before it raises, so the starting level is seen too, and ends when the realm can't
        // rise further. EvolutionLevel counts from 0, hence level 0 is called 1.
        do
        {
            Game.For(0.5f); // a new level's number pops
            Look($"{name}-{Dungeons.GetDungeonState(realm).EvolutionLevel + 1}");
            Look($"{name}-quest-{Dungeons.GetDungeonState(realm).EvolutionLevel + 1}", "view/quests");
            Pass("quests/panel/close");
        }
        while (Dungeons.DebugIncreaseRealmLevel(realm));

        // Side paths are visited after the loop, at the highest level only.
        foreach (var (i, card) in Game.Ui.Find("realm/paths").Children.Index())
        {
            card.Get<Engine.Ui.Button>()!.Click();
            Look($"{name}-side-path-{i + 1}");
            Pass("side-path/panel/close");
        }
        Pass("preview/back");
    }
}
