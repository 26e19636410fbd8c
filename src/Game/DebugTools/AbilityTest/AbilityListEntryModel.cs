/*
 * Hands a row its ability's name, whether it is chosen and what a click on it does.
 */
using Talvik.Abilities;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>An ability that can be chosen.</summary>
public sealed class AbilityListEntryModel
{
    public string Name = "";
    public bool Selected;
    public Action? OnClicked;

    public AbilityListEntryModel()
    {
    }

    public AbilityListEntryModel(Ability ability) => Name = ability.Name;
}
