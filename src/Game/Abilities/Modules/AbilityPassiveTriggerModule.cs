namespace Talvik.Abilities;

/// <summary>Watches a fight and sets off its ability.</summary>
public abstract class AbilityPassiveTriggerModule : AbilityModule;
