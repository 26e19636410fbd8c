using Talvik.Allegiance;
using Talvik.Common.Data;

namespace Talvik.Databases;

/// <summary>Who may fight whom.</summary>
public sealed class AllegianceGroupDatabase : Database<AllegianceGroup>;
