/*
 * Turns the odds of a locker's next opening into sorted preview rows, and hides the rewards that
 * the player has yet to unlock. The unlock states are read once, in the constructor, so a later
 * unlock shows only in a new model.
 */
using Talvik.Loot;
using Talvik.Roster;
using Talvik.Summons;

namespace Talvik.Gacha;

/// <summary>What a locker may give, and how likely each thing is in one draw.</summary>
public sealed class GachaTablePopupModel
{
    public string Title = "";
    public string Description = "";

    /// <summary>The likeliest first.</summary>
    public List<RewardItemPreviewModel> TableEntries = [];
    public Action? DismissAction;

    public GachaTablePopupModel()
    {
    }

    /// <param name="odds">Of the next opening.</param>
    public GachaTablePopupModel(GachaContainerDefinition container, IEnumerable<LootTableDefinition.LootTableEntry> odds,
        CharacterService characterService, SummonService summonService)
    {
        (Title, Description) = (container.Name, container.Description);
        // The sort is stable: a promised newcomer, listed first with chance 1, stays ahead of
        // other rows with chance 1.
        var rows = odds.OrderByDescending(row => row.DropChance);
        TableEntries = [.. rows.Select(row => new RewardItemPreviewModel(row, showTokenCharacter: true, hideReward: IsUnfound(row)))];

        // Only summons and characters can be hidden. Tokens for an unlocked character stay
        // visible, as does a row whose summon or character is null.
        bool IsUnfound(LootTableDefinition.LootTableEntry row) => row switch
        {
            { ItemType: LootItemType.Summon, Summon: { } summon } => !summonService.GetSummonState(summon).Unlocked,
            { ItemType: LootItemType.CharacterToken, Character: { } hero } => !characterService.State(hero).Unlocked,
            _ => false,
        };
    }
}
