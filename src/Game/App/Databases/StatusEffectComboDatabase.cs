using Talvik.Common.Data;
using Talvik.StatusEffects;

namespace Talvik.Databases;

/// <summary>What status effects do to each other.</summary>
public sealed class StatusEffectComboDatabase : Database<StatusEffectCombo>;
