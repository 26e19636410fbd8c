using Talvik.Common.Data;

namespace Talvik.StatusEffects;

/// <summary>What status effects do to each other.</summary>
public sealed class StatusEffectComboDatabase : Database<StatusEffectCombo>;
