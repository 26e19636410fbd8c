using Talvik.Characters;
using Talvik.Common.Data;

namespace Talvik.Databases;

/// <summary>All elements.</summary>
public sealed class ElementalTypeDatabase : Database<ElementalType>;
