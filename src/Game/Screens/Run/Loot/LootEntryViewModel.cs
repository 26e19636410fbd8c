using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Chests;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The tile of one item in the bag.</summary>
public sealed class LootEntryViewModel : AbstractViewModel<LootEntryModel>
{
    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>Takes the icon's position for the tokens of a hero who has been found, or will be with these.</summary>
    [Authored(Required = true)] private Image _hero = null!;

    /// <summary>The same for a hero who is still to be found, of whom only the outline is shown.</summary>
    [Authored(Required = true)] private Image _missingHero = null!;

    /// <summary>Takes the colour of the item's rarity.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Label _name = null!, _use = null!, _quantity = null!;

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } loot) return;
        _icon.Sprite = _rewardIconAssets.GetIcon(loot.IconType, loot.Icon);
        bool joins = loot.Hero is { } hero && _characterService.CanUnlockCharacter(hero, loot.Quantity);
        bool isFound = loot.Hero is { } known && _characterService.State(known).Unlocked;
        _icon.Object.Active = loot.Hero == null;
        _hero.Object.Active = isFound;
        _missingHero.Object.Active = loot.Hero != null && !isFound;
        _hero.Sprite = _missingHero.Sprite = loot.Hero?.Icon;
        string name = (isFound ? loot.Hero?.Name : loot.Hero?.Guess) ?? loot.Name; // whoever joins says so at the end of the run
        _use.Text = loot.Hero == null ? loot.Use : joins ? "New hero" : isFound ? "for rank-ups" : "to find them";
        (_name.Text, _background.Colour, _quantity.Text) = (name, loot.BGColour, $"x{loot.Quantity}");
    }
}

public sealed class LootEntryPoolViewModel : ViewModelPool<LootEntryModel>;
