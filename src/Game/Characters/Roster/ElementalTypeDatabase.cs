using Talvik.Common.Data;

namespace Talvik.Roster;

/// <summary>All elements.</summary>
public sealed class ElementalTypeDatabase : Database<ElementalType>;
