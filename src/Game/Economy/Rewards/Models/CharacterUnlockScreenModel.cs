using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Dialogue;
using Talvik.Roster;

namespace Talvik.Rewards;

/// <summary>A hero who has just joined.</summary>
public sealed class CharacterUnlockScreenModel : RewardScreenModel
{
    public string CharacterName;
    public string CharacterIntro;
    public Template? CharacterPrefab;
    public CharacterRole Role;
    public string RarityName;
    public Colour RarityColour;
    public AudioDefinition? RevealSound;

    /// <summary>The clique's colours; none for a hero without a clique.</summary>
    public Colour? BackgroundColour;
    public ColourPalette? BackgroundColourPalette;
    public int PowerLevel;
    public ElementIconModel Element;
    public string AbilityName;
    public string AbilityDescription;
    public Sprite? AbilityIcon;
    public string PassiveName;
    public Sprite? PassiveIcon;

    /// <summary>The great trick that newcomers have learnt by the time they are taken along. Empty for who has none.</summary>
    public string TrickName;

    /// <summary>What it does, in a few words.</summary>
    public string TrickPromise;
    public Sprite? TrickIcon;
    public Action<UiRect>? OnElementClicked;

    /// <summary>What the newcomer and those at home say to each other. None where only the page is shown.</summary>
    public DialogueGraph? Hello;

    /// <summary>Takes the newcomer into the squad; none for who sits there already.</summary>
    public Action? TakeAlongClicked;

    /// <summary>Whose place the newcomer would take, and how strong they are; empty while one is free.</summary>
    public string MakesRoom = "";
    public int PowerThatLeaves;

    public CharacterUnlockScreenModel(CharacterConfig character)
    {
        var element = character.StatsConfig?.Type;
        (CharacterName, CharacterIntro, CharacterPrefab, Role) =
            (character.Name, character.Intro, character.VisualsTemplate, character.Role);
        (RarityName, RarityColour) = (character.Rarity?.Name ?? "", character.Rarity?.Colour ?? Colour.White);
        (BackgroundColour, BackgroundColourPalette, Element) = (element?.Colour, element?.ColourPalette, new ElementIconModel(element));
        RevealSound = character.Rarity?.RevealSound;
        (AbilityName, AbilityDescription, AbilityIcon) = First(character, type => type is AbilityType.PhysicalAbility or AbilityType.MagicalAbility);
        (PassiveName, _, PassiveIcon) = First(character, type => type is AbilityType.PassiveAbility);
        var trick = character.SkillTree?.BaseSkill.SkillTreeNodes.FirstOrDefault();
        (TrickName, TrickIcon, TrickPromise) = (trick?.Ability?.Name ?? "", trick?.Ability?.Icon, trick?.Promise ?? "");
    }

    private static (string Name, string Description, Sprite? Icon) First(CharacterConfig character, Func<AbilityType, bool> fits) =>
        character.Attacks.FirstOrDefault(attack => attack.BaseModule is { } found && fits(found.Type)) is { BaseModule: { } module } ability
            ? (module.Name, ability.Description, module.Icon) : ("", "", null);
}
