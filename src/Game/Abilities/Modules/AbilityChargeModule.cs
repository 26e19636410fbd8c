namespace Talvik.Abilities;

/// <summary>Tells when an ability is ready again.</summary>
public abstract class AbilityChargeModule : AbilityModule;
