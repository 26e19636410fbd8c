using Talvik.Common.Data;

namespace Talvik.StatusEffects;

/// <summary>All status-effect combos.</summary>
public sealed class StatusEffectComboDatabase : Database<StatusEffectCombo>;
