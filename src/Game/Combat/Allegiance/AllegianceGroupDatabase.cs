using Talvik.Common.Data;

namespace Talvik.Allegiance;

/// <summary>Who may fight whom.</summary>
public sealed class AllegianceGroupDatabase : Database<AllegianceGroup>;
