/*
 * Checks what Trophy makes of the loot in a run's last chest. Each row is written in short texts,
 * which Read turns into item quantities: what is held, what is in the run's bag, what the chest
 * holds and what should come out. Heroes, ranks and holdings are set up before PutInto is called,
 * because the trophy works with the CharacterService it is given.
 */
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Inventory;
using Talvik.Roster;

namespace Game.Tests.Dungeon;

public sealed class TrophyTests
{
    /// <summary>
    /// The squad are Pim and Bruna. They and Juno, who is at home, each need ten tokens for their next rank, or twenty if they have one already.
    /// Dom is not found yet. Diplomas stand in for tokens of the squad only. Where a run has finished something, its last chest still adds up to three
    /// tokens.
    /// </summary>
    [Theory]
    [InlineData("", "pim 6", "", "bruna 2, pim 2, coin 50", "pim 4, coin 50")]
    [InlineData("", "pim 6", "", "bruna 2, dom 9", "dom 9, pim 4")]
    [InlineData("", "pim 3", "pim 3", "bruna 1, juno 5", "bruna 2, pim 4")]
    [InlineData("", "pim 3", "bruna 2", "pim 1", "pim 7")]
    [InlineData("", "pim 3", "bruna 10", "pim 3", "pim 3")]
    [InlineData("", "pim 3", "bruna 10", "pim 5", "pim 7")]
    [InlineData("", "pim 6", "", "bruna 10", "bruna 10")]
    [InlineData("", "pim 6", "", "bruna 2, bear", "bruna 2, bear")]
    [InlineData("", "pim 6", "", "juno 7, bear", "bear, bruna 3, pim 4")]
    [InlineData("pim", "pim 8, juno 8", "", "juno 3, bruna 10", "juno 3, bruna 10")]
    [InlineData("pim bruna", "juno 2", "bruna 20", "juno 5", "juno 8")]
    [InlineData("", "pim 6", "", "dom 9, coin 50", "dom 9, coin 50, pim 4")]
    [InlineData("pim bruna kez odell", "pim 5, juno 6", "", "bruna 2", "juno 4")]
    [InlineData("pim bruna juno kez odell", "pim 2", "", "bruna 2, juno 3", "pim 5")]
    [InlineData("pim bruna", "pim 13, bruna 12, juno 3, diploma 20", "", "bruna 2", "pim 7")]
    public void The_last_chest_lets_somebody_rank_up_unless_something_else_is_finished(
        string ranked, string held, string bag, string found, string given)
    {
        using var play = Play.Scene("hub");
        var heroes = play.Service<CharacterService>();
        List<CharacterConfig> squad = [play.Student("pim"), play.Student("bruna")];
        foreach (var hero in (CharacterConfig[])[.. squad, play.Student("juno")]) heroes.FreeUnlockCharacter(hero);
        // The ranks may name heroes who are not unlocked here, such as kez and odell.
        foreach (string hero in ranked.Split(' ', StringSplitOptions.RemoveEmptyEntries)) heroes.DebugModifyCharacterRank(play.Student(hero), 1);
        foreach (var (item, quantity) in Read(held))
        {
            if (item.Character is { } hero) heroes.AddTokens(hero, quantity, updateSave: false);
            else play.Service<InventoryService>().AddItem(new(item.InventoryItem!, quantity), updateSave: false);
        }
        // The bag counts as well as what is held. Pim with 3 held and 3 in the bag lacks 4, so a
        // find of bruna 1 and juno 5 becomes pim 4 and bruna 2, six tokens as before.
        var trophy = new Trophy(heroes, Read(bag).ToDictionary(static loot => loot.Item, static loot => loot.Quantity));
        // With bruna 10 in the bag, something is finished and at most three tokens are added. Pim
        // with 3 held and 5 found lacks 2 and gets them, which makes pim 7; with 3 found he lacks
        // 4 and the find stays as it is. Equivalent ignores the order, and strict forbids anything
        // extra.
        Assert.Equivalent(Read(given), trophy.PutInto(Read(found), squad), strict: true);

        // An empty text gives an empty list. A bear stands without a number, so its arm must not
        // touch part[1]; any word without an arm of its own is taken for a student's name.
        List<ItemQuantity> Read(string loot) => [.. loot.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(static part => part.Split(' '))
            .Select(part => part[0] switch
            {
                "bear" => new ItemQuantity(play.Asset<SummonAbility>("summons/mascot-bear"), 1),
                "diploma" => new ItemQuantity(play.Asset<InventoryItemDefinition>("items/diploma-rare"), int.Parse(part[1])),
                "coin" => new ItemQuantity(play.Asset<InventoryItemDefinition>("items/coin"), int.Parse(part[1])),
                _ => new ItemQuantity(play.Student(part[0]), int.Parse(part[1])),
            })];
    }
}
