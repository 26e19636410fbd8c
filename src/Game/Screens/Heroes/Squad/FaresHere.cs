using Engine.Objects;
using Talvik.Roster;
using Talvik.Screens.Widgets;

namespace Talvik.Screens.Heroes;

/// <summary>
/// Says on a hero's card how their clique fares against the realm's foes. That is about hits: a healer heals as well as ever, and whoever
/// left one at home for being weak would miss them. So nobody calls a healer weak.
/// </summary>
internal static class FaresHere
{
    /// <param name="trouble">The foes against whom it is weak.</param>
    public static void Show(float typeDamageModifier, ElementalType? trouble, CharacterRole role, SceneObject? strong, SceneObject? weak)
    {
        strong?.Active = typeDamageModifier > 1;
        weak?.Active = typeDamageModifier < 1 && role != CharacterRole.Healer;
        weak?.GetBelow<ElementIconViewModel>(withInactive: true)?.Model = new ElementIconModel(trouble);
    }
}
