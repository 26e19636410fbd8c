using Talvik.Common.Data;

namespace Talvik.Roster;

/// <summary>All cliques.</summary>
public sealed class ElementalTypeDatabase : Database<ElementalType>;
