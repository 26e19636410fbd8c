namespace Talvik.Abilities;

/// <summary>A short scene before a cast. This plain one shows nothing.</summary>
public class AbilityCutsceneModule : AbilityModule;
