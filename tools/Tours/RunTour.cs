/*
 * Wins a run in the haunted house, claims its quest, loses a second run and shows a last summary
 * with a growing hero. Foes and heroes fall by a single blow from here instead of a fight. Most of
 * the code waits, because the run moves on by itself: for a place, for the light, or for a path to
 * appear. Each run has to end in the hub before the next step.
 */
using R3;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Stats;

namespace Tours;

/// <summary>
/// The screens of a run that is won and of one that is lost, and the claim between them. Nobody fights: the losers just fall.
/// </summary>
public sealed class RunTour(WindowlessGame game, Action<string> look) : Tour(game, look)
{
    /// <summary>
    /// In seconds, the limit for the waits with Game.Until.
    /// </summary>
    private const float Patience = 60;

    /// <summary>
    /// The place can have its new name while the loading scene is still there, so Enter and GoHome
    /// ask for both.
    /// </summary>
    private bool IsLoading => Game.Loop.Scenes.Find("scenes/loading") != null;

    public override void Walk()
    {
        var realm = Game.Asset<DungeonInstanceDefinition>("realms/haunted-house");
        for (int level = 0; level < 3; level++) Game.Service<DungeonService>().DebugIncreaseRealmLevel(realm);
        realm.DungeonDefinition.Rooms[2].CanBranch = true; // its side path opens later, so the door is still locked
        var bruna = Game.Asset<CharacterConfig>("characters/bruna");
        // Healing rooms make a supercharge ready, if the squad has one.
        Game.Service<SkillTreeService>().UnlockNode(bruna, bruna.SkillTree!.BaseSkill.SkillTreeNodes[0]);
        Pass("tabs/realms");
        Win();
        Claim(realm);
        Lose(realm);
        ComeHomeWithNothingNew(bruna);
    }

    /// <summary>
    /// Ten million points, which neither evasion nor defence may lessen, so one call is enough for
    /// a foe or a hero.
    /// </summary>
    private static void Fell(BaseStats fighter) =>
        fighter.ModifyHealth(new HealthChangedSource(null, -1e7f) { IgnoreEvasion = true, IgnoreDefence = true });

    private void Win()
    {
        // Subscribed before the run begins, so that the first room's foes fall too. The
        // subscription ends with this method, and must: Lose waits for foes that stay on their
        // feet.
        using var foesFall = Game.Service<CombatService>().ObserveAddedActiveEnemy.DelayFrame(2).Subscribe(Fell);
        Enter();
        Look("bag-empty", "extras/bag");
        Pass("loot/panel/close");
        LookAt("treasure", "signs/treasure");
        LookAt("treasure-chest", "cards/holder");
        LookAt("pick", "choices/first");
        Pass("choices/first");
        LookAt("doors-locked", "doors/paths");
        Look("bag", "extras/bag");
        // Kept before the click, as the only way to tell that the next room has been reached.
        string left = Game.Place.Name;
        Pass("loot/panel/close", "path-card/go");
        Game.Until(() => Game.Place.Name != left, Patience);
        WaitForLight();
        Look("quest-in-run", "hud/tracker");
        Pass("folder/panel/close");
        LookAt("doors", "doors/paths");
        Look("map", "extras/map");
        Pass("map/back", "path-card/go");
        LookAt("healing", "signs/healing");
        Game.Until(() => Game.Place.Name.EndsWith("throne", StringComparison.Ordinal), Patience);
        LookAt("great-chest", "cards/holder");
        LookAt("victory", "page/victory");
        LookAt("victory-quest", "page/quest");
        LookAt("prize", "new-summon");
        GoOnToSummary();
        Look("summary");
        GoHome();
    }

    /// <summary>A run that was given up may have fulfilled a quest.</summary>
    private void Claim(DungeonInstanceDefinition realm)
    {
        Game.Service<DungeonService>().DebugDecreaseRealmLevel(realm);
        Game.Service<DungeonService>().DebugSetQuestProgress(realm, 1000);
        Look("claim");
        Look("claim-rewards", "plain/claim");
        Look("realm-level-up", "reward-summary/stage/continue");
        Game.For(3);
    }

    private void Lose(DungeonInstanceDefinition realm)
    {
        Enter();
        // The condition also acts: it clicks a dialogue away and answers false for that time, so
        // foes count only once nobody talks.
        Game.Until(() =>
        {
            bool isTalking = Game.Ui.TryFind("dialogue/continue") != null;
            if (isTalking) Pass("dialogue/continue");
            return !isTalking && Game.Service<CombatService>().ActiveEnemies.Length > 0;
        }, Patience);
        Game.Service<DungeonService>().GetCurrentQuest(realm)!.TargetValue = 0; // a lost run, too, hands in what is fulfilled
        foreach (var hero in Game.Service<IPartyService>().LocalPlayerPartyValue!.Members) Fell(hero.Stats);
        LookAt("defeat", "page/defeat");
        LookAt("revive", "offer/revive");
        Look("revive-question", "offer/quit");
        Pass("question/quit");
        GoOnToSummary();
        Look("regroup");
        GoHome();
    }

    private void ComeHomeWithNothingNew(CharacterConfig hero)
    {
        var rewards = Game.Service<RewardService>();
        var finds = new[] { "coin", "level-notes", "gem", "dust", "ember", "potion-health" }
            .Select(item => new ItemQuantity(Game.Asset<InventoryItemDefinition>("items/" + item), 900));
        rewards.ShowRewardsScreen(rewards.AwardItems(finds, updateSave: false), cleared: true, hideOnComplete: true, showIfEmpty: true,
            growing: hero);
        Look("summary-growing");
    }

    /// <summary>
    /// Needs the realms on the screen. The light returns only after loading, so the order of the
    /// waits matters.
    /// </summary>
    private void Enter()
    {
        Pass("haunted-house/card", "squad/play");
        Game.WaitFor(() => Game.Place.Name.StartsWith("scenes/rooms/", StringComparison.Ordinal) && !IsLoading);
        WaitForLight();
        Game.For(0.6f);
    }

    private void WaitForLight() => Game.WaitFor(() => Game.Ui.TryFind("black/sheet") == null);

    /// <summary>
    /// The summary is looked for again after the wait, since it may have come in those two seconds.
    /// Its own button's path also ends in "stage/continue", and a click there would leave the
    /// summary before it is seen.
    /// </summary>
    private void GoOnToSummary()
    {
        while (Game.Ui.TryFind("reward-summary") == null)
        {
            Game.For(2); // a new hero's button comes last
            if (Game.Ui.TryFind("reward-summary") == null && Game.Ui.TryFind("stage/continue") != null) Pass("stage/continue");
        }
    }

    private void GoHome()
    {
        Pass("reward-summary/stage/continue");
        Game.WaitFor(() => Game.Place.Name == "scenes/hub" && !IsLoading);
    }

    /// <summary>Stops when this appears by itself.</summary>
    private void LookAt(string stop, string path)
    {
        // Dialogues would hold up the run, so they are clicked away while this waits.
        Game.WaitFor(() =>
        {
            if (Game.Ui.TryFind("dialogue/continue") != null) Pass("dialogue/continue");
            return Game.Ui.TryFind(path) != null;
        });
        Look(stop);
    }
}
