using Engine.Values;
using Talvik.Quests;
using Talvik.Run;
using Talvik.UI;

namespace Talvik.Worlds;

/// <summary>A world's page on the realm screen. All levels count from 0.</summary>
public sealed class WorldSelectPanelModel(
    WorldDefinition world, WorldDefinition? nextWorld, bool locked, DungeonState dungeonState, int playerLevel)
{
    /// <summary>Locked, and not the next to open.</summary>
    public bool Hidden = locked && world != nextWorld;

    /// <summary>It has opened to a risen player, who has not begun a run there yet.</summary>
    public bool New = !locked && world.PlayerLevelRequired > 0
        && dungeonState is { EvolutionLevel: 0, AttemptsThisEvolution: 0, TimesCompleted: 0 };
    public string WorldName = world.Name;
    public Colour NameGradientTop = world.NameGradientTop;
    public Colour NameGradientBottom = world.NameGradientBottom;
    public bool Locked = locked;
    public int PlayerLevelRequired = world.PlayerLevelRequired;
    public int PlayerLevel = playerLevel;
    public int EvolutionLevel = world.DungeonDefinition?.DungeonData.EvolutionLevel ?? 0;
    public int LastSeenEvolutionLevel = dungeonState.LastSeenEvolutionLevel;

    /// <summary>The quest of the realm's level, and what finished runs have brought towards it.</summary>
    public HudQuestTrackerModel Quest = new(
        world.DungeonDefinition?.DungeonDefinition.GetEvolutionLevelData(dungeonState.EvolutionLevel)?.Quest, dungeonState.QuestProgress);
    public CtaModel QuestCta = new(visible: false);
    public Action? OnClicked;
}
