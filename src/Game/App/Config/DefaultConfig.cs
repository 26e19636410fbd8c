/*
 * Holds the authored starting records as plain fields. ConfigService copies records from here into
 * its own store when it is constructed, each under its type. Being structs, they are copied by
 * value, so changing a field here afterwards does not reach those who observe the service.
 */
using Engine.Content;
using Talvik.Abilities;
using Talvik.Build;
using Talvik.Crafting;
using Talvik.Fight;
using Talvik.Gacha;
using Talvik.Hints;
using Talvik.Hub;
using Talvik.Potions;
using Talvik.Presentation.Cameras;
using Talvik.Quality;
using Talvik.TowerTrials;
using Talvik.Tutorials;

namespace Talvik.Config;

/// <summary>The settings with which the game starts.</summary>
public sealed class DefaultConfig : Asset
{
    public CameraConfig CameraConfig;
    public CombatUIConfig CombatUIConfig;
    public CombatConfig CombatConfig;
    public AutoCombatConfig AutoCombatConfig;
    public FrontendConfig FrontendConfig;
    public GachaConfig GachaConfig;
    public CraftingConfig CraftingConfig;
    public TutorialConfig TutorialConfig;
    /// <summary>
    /// Means the struct in Talvik.Config: the enclosing namespace wins over the imported
    /// Talvik.Quality, which has one of the same name.
    /// </summary>
    public DebugPerformanceConfig PerformanceConfig;
    public PotionsConfig PotionsConfig;
    public BuildConfig BuildConfig;
    public PotionCraftingConfig PotionCraftingConfig;
    public HintsConfig HintsConfig;
    public TowerTrialConfig TowerTrialConfig;
    public AbilityDisplayConfig AbilityDisplayConfig;
    public DebugQualityConfig DebugQualityConfig;
}
