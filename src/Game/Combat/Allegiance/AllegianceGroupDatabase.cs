using Talvik.Common.Data;

namespace Talvik.Allegiance;

/// <summary>All sides, whose relationships decide who may fight whom.</summary>
public sealed class AllegianceGroupDatabase : Database<AllegianceGroup>;
