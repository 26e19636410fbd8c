/*
 * Pairs a filter value with an optional callback that takes one.
 */
using Talvik.Characters;

namespace Talvik.UI;

/// <summary>Which heroes are listed.</summary>
public sealed class CharacterFilterModel
{
    public CharacterFilter Filter;
    public Action<CharacterFilter>? OnFilterChanged;
}
