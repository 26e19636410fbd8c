/*
 * Leads one game through the college's screens in three passes, and calls a stop at each state
 * worth seeing. The passes share that game and its player, so their order matters: the first needs
 * a player who owns next to nothing, and the later two raise levels, items and heroes through the
 * services before they look. The first two end on the college tab, where the next one starts.
 * Between stops the way back is clicked as a player would, because the next path must be on the
 * screen.
 */
using Engine.Input;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Host;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Screens.Heroes;
using Talvik.Screens.Hub;
using Talvik.SkillTree;
using Talvik.Summons;

namespace Tours;

/// <summary>
/// Courtyard, level track, album, heroes, skills and summons: for a new player, in the middle of the game and at its end.
/// </summary>
public sealed class CollegeTour(WindowlessGame game, Action<string> look) : Tour(game, look)
{
    /// <summary>
    /// These names are the last part of the paths under "stage/" and a part of the stops' names.
    /// Their order is also that of the branches in Learn, which finds a branch by the index of its
    /// name here.
    /// </summary>
    private static readonly string[] Skills = ["supercharge", "passive-1", "passive-2", "modifier"];

    private CharacterService Heroes => Game.Service<CharacterService>();

    /// <summary>
    /// Nothing is taken back between the passes, so a change that an earlier one makes to the
    /// player is still there in the later ones.
    /// </summary>
    public override void Walk()
    {
        WalkAsBeginner();
        WalkInTheMiddle();
        WalkAtTheEnd();
    }

    private void WalkAsBeginner()
    {
        Look("courtyard-new");
        Look("track-new", "signs/nameplate");
        Pass("level-track/back");
        Look("album-new", "tabs/heroes");
        Look("album-summons-locked", "switch/summons");
        // The filter is taken by its position, the last one among the roles, and clicked directly.
        // The next stop therefore needs no path.
        Game.Ui.Find("collection/stage/filters/filter/roles").Children[^1].Get<Button>()!.Click();
        Look("album-summons-empty");
        Pass("switch/heroes", "tabs/college", "tabs/heroes");

        Look("hero-too-dear", "album/heroes/list/album-card");
        Look("hero-clique", "hero/chips/element");
        Dismiss();
        Heroes.DebugModifyCharacterTokens(Heroes.AllCharacters[0], 1);
        Look("rank-up-too-dear", "ways/rank-up");
        Pass("rank-up/back");
        Look("tree-new", "ways/skill-tree");
        Look("skill-locked", "stage/modifier");
        Pass("skill-purchase/panel/close");
        Look("skill-open", "stage/supercharge");
        // The button stays down during the next stop, and the time that passes there is what makes
        // it a hold. Release has to follow before anything else is clicked.
        Game.Ui.Press("skill-purchase/panel/hold");
        Look("skill-learnt");
        Game.Ui.Release();
        Game.For(1);
        Look("skill-too-dear", "stage/passive-1");
        Pass("skill-purchase/panel/close");
        Look("reset-too-dear", "corner/reset");
        Pass("skill-reset/panel/close", "skill-tree/back");
        Game.Ui.Drag("hero/stage/page/abilities", new Vector2(0, 200));
        Look("modifier-locked", "extra/modifier"); // it is there once the supercharge is learnt
        Pass("skill-info/panel/close", "hero/back");

        Game.Service<SummonSelectionService>().ShowSummonSelectionScreen(null); // as whoever owns one of them sees the others
        Game.For(1);
        Look("summon-locked", "pennants/list/pennant/view");
        Look("summon-how-to-unlock", "summon-info/stage/equip");
        Dismiss();
        Pass("summon-info/back", "summons/stage/done", "tabs/college");
    }

    /// <summary>
    /// Gives first and looks afterwards. The lists of heroes overlap only in part, so the album
    /// shows mixed cards: kez is unlocked, levelled and gets tokens, dom and rook are just
    /// unlocked, while juno and tavi just get tokens.
    /// </summary>
    private void WalkInTheMiddle()
    {
        Game.Service<IPlayerService>().DebugModifyPlayerLevel(5);
        Game.Service<IPlayerService>().AddPlayerXp(205, updateSave: false);
        Give(12380, "coin");
        Give(85, "gem", "level-notes");
        Give(4, "diploma-rare");
        foreach (string id in (string[])["kez", "marlo", "dom", "rook"]) Heroes.FreeUnlockCharacter(Hero(id));
        foreach (string id in (string[])["kez", "bruna", "marlo"]) Heroes.DebugModifyCharacterLevel(Hero(id), 4);
        foreach (string id in (string[])["kez", "juno", "tavi"]) Heroes.AddTokens(Hero(id), 7, updateSave: false);
        foreach (string name in (string[])["mascot-bear", "marching-band-ghost"])
            Game.Service<SummonService>().UnlockSummon(Game.Asset<SummonAbility>("summons/" + name), updateSave: false);
        Look("courtyard-to-unlock");
        Look("track", "signs/nameplate");
        Look("track-claimed", "level-2/claim");
        Game.For(1.5f);
        Pass("level-track/back");
        Look("album", "tabs/heroes");
        // First throws if no card is locked, so the unlocking above must leave at least one hero
        // out.
        Game.Ui.Get<CollectionScreenViewModel>("collection").SpawnedCharacterPanels.First(card => card.Model!.Character.Locked)
            .Object.Children[0].Get<Button>()!.Click();
        Look("album-unknown");
        Dismiss();
        Look("album-summons", "switch/summons");
        Look("summon-from-album", "summons/list/summon-card");
        Pass("summon-info/back", "switch/heroes");

        Open(Hero("kez"));
        Look("hero");
        Look("hero-levelled", "hero/stage/page/level-up");
        Look("hero-next", "hero/stage/next");
        // Goes back from the next hero to kez, whose rank and skills the following stops are
        // about.
        Pass("hero/stage/previous");
        Look("rank-up", "ways/rank-up");
        Look("graduation", "rank-up/stage/confirm");
        Pass("graduation/stage/continue");
        // The level comes before Learn, which can spend only the points that the hero has.
        Heroes.DebugModifyCharacterLevel(Hero("kez"), 9);
        Learn(Hero("kez"), levels: 1);
        Look("hero-at-cap");
        Look("tree", "ways/skill-tree");
        Look("reset", "corner/reset");
        Pass("skill-reset/panel/close", "skill-tree/back", "hero/back");

        OpenSummons();
        Look("summons-nobody");
        Look("summon", "pennants/list/pennant/view");
        Look("summon-next", "summon-info/stage/previous");
        Look("summon-equipped", "summon-info/stage/equip");
        Look("summon-charge-rate", "details/pass/rate");
        Dismiss();
        Look("summons", "summon-info/back");
        Look("summons-refused", "pennants/list/pennant");
        LeaveSummons();
    }

    /// <summary>
    /// Starts in the courtyard, where LeaveSummons has left the game, since the signs have to be on
    /// the screen for the clicks below.
    /// </summary>
    private void WalkAtTheEnd()
    {
        Game.Service<IPlayerService>().DebugModifyPlayerLevel(99);
        Give(1_234_567, "coin");
        Give(23_456, "gem", "level-notes", "level-textbook", "level-tome", "diploma-rare", "diploma-epic", "diploma-legendary");
        Game.Service<SummonService>().UnlockSummon(Game.Asset<SummonAbility>("summons/walking-locker"), updateSave: false);
        // Both calls take a difference, so the present value is subtracted from the goal and
        // heroes from the earlier passes end up equal to the rest. A hero of level 5 gets 21 - 5 =
        // 16 levels, one of rank 4 gets no further rank.
        foreach (var hero in Heroes.AllCharacters)
        {
            Heroes.FreeUnlockCharacter(hero);
            Heroes.DebugModifyCharacterRank(hero, 4 - Heroes.State(hero).Rank);
            Heroes.DebugModifyCharacterLevel(hero, 21 - Heroes.State(hero).Level);
        }
        foreach (var label in Game.Ui.Find("signs/labels").GetAllBelow<HubInteractionOverlay>())
            if (label.Object.Name != "greenhouse") label.Object.GetBelow<Button>()!.Click();
        Look("courtyard-full");
        Look("track-full", "signs/nameplate");
        Pass("level-track/back", "tabs/heroes");
        // Comes before the loop over the heroes below, which adds nine more ranks to each of them;
        // here a rank-up must still be possible.
        Open(Hero("hollis"));
        Look("hero-largest-price");
        Look("rank-up-largest", "ways/rank-up");
        Look("graduation-largest", "rank-up/stage/confirm");
        Pass("graduation/stage/continue", "hero/back");
        foreach (var hero in Heroes.AllCharacters) ReadEverySkill(hero);
        Look("album-full");
        Look("album-summons-full", "switch/summons");
    }

    /// <summary>
    /// Makes 14 stops for a hero: four skills at three levels, then the tree and the page. It
    /// expects the album and returns to it, so that the next call can open its card there.
    /// </summary>
    private void ReadEverySkill(CharacterConfig hero)
    {
        Heroes.DebugModifyCharacterRank(hero, 9);
        Heroes.DebugModifyCharacterLevel(hero, 99);
        Open(hero);
        Pass("ways/skill-tree");
        foreach (int levels in (int[])[1, 2, 3])
            foreach (string skill in Skills)
            {
                // Learn starts from an empty tree each time, so the skill in question gets the
                // first points whatever the stop before has spent. The tree's screen stays open
                // meanwhile.
                Learn(hero, levels, first: skill);
                Look($"{VariantPrefix}{hero.Name}-{skill}-{levels}", "stage/" + skill);
                Pass("skill-purchase/panel/close");
            }
        Look($"{VariantPrefix}{hero.Name}-tree");
        Look($"{VariantPrefix}{hero.Name}-page", "skill-tree/back");
        Pass("hero/back");
    }

    /// <summary>Learns every skill up to this level, one before the others, as far as the hero's points reach.</summary>
    private void Learn(CharacterConfig hero, int levels, string first = "supercharge")
    {
        // In each round the chosen branch comes first and then once more in its usual place. With
        // "modifier" the order is modifier, supercharge, passive-1, passive-2, modifier. Round 2
        // asks for the first node again before the second, so a node that was refused gets another
        // try. UnlockNode must therefore bear being called for nodes that are learnt already or
        // out of reach. A name that is not in Skills gives index -1 and throws.
        var (skills, tree) = (Game.Service<SkillTreeService>(), hero.SkillTree!);
        SkillTreeBranch[] branches = [tree.BaseSkill, .. tree.Branches, tree.SuperchargeModifier]; // in the order of Skills
        skills.ResetSkillTree(hero);
        for (int level = 1; level <= levels; level++)
            foreach (var branch in branches.Prepend(branches[Array.IndexOf(Skills, first)]))
                foreach (var node in branch.SkillTreeNodes.Take(level)) skills.UnlockNode(hero, node);
    }

    private CharacterConfig Hero(string id) => Heroes.CharacterConfig(id)!;

    /// <summary>
    /// Works only while the album shows this hero's card, because First throws when there is none.
    /// The wait lets the hero's page come in.
    /// </summary>
    private void Open(CharacterConfig hero)
    {
        Game.Ui.Get<CollectionScreenViewModel>("collection").SpawnedCharacterPanels
            .First(card => card.Model!.Character.Name == hero.Name).Button.Click();
        Game.For(0.35f);
    }

    private void OpenSummons()
    {
        Pass("tabs/realms");
        Game.For(3);
        Pass("pages/haunted-house/card");
        Game.Ui.Click("summon");
    }

    /// <summary>
    /// Goes back the way OpenSummons came. WalkAsBeginner leaves out the preview, as it opens the
    /// same screen through the service.
    /// </summary>
    private void LeaveSummons() => Pass("summons/stage/done", "preview/back", "tabs/college");

    /// <summary>A tooltip goes with a click anywhere.</summary>
    private void Dismiss()
    {
        // The pointer goes to the corner first, or the press would land on the control that was
        // clicked last.
        Game.Ui.MoveTo(Vector2.One);
        Game.Ui.Key(ControlPaths.PointerButton);
        Game.For(0.35f);
    }
}
