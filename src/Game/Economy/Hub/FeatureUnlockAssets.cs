/*
 * Holds the authored icons and texts that announce an unlock, in one table keyed by building and
 * one keyed by screen, each searched by its own GetAssets overload.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.UI;

namespace Talvik.Hub;

/// <summary>How buildings and screens are announced that open with a level.</summary>
public sealed class FeatureUnlockAssets : Asset
{
    [Authored] private HubBuildingAssets[] _hubBuildingAssets = [];
    [Authored] private FrontendScreenAssets[] _frontendScreenAssets = [];

    /// <summary>
    /// The entries are structs, so a search without a match yields a default entry whose Assets is
    /// null. If a building is listed twice, the first entry wins.
    /// </summary>
    public Assets? GetAssets(HubBuilding building) => Array.Find(_hubBuildingAssets, entry => entry.Building == building).Assets;

    public Assets? GetAssets(FrontEndScreenType screen) =>
        Array.Find(_frontendScreenAssets, entry => entry.FrontendScreen == screen).Assets;

    public sealed class Assets
    {
        public Sprite? Icon;
        public Sprite? LockedIcon;
        public string Name = "";
        public string Description = "";
    }

    public struct HubBuildingAssets
    {
        public HubBuilding Building;
        public Assets? Assets;
    }

    public struct FrontendScreenAssets
    {
        public FrontEndScreenType FrontendScreen;
        public Assets? Assets;
    }
}
