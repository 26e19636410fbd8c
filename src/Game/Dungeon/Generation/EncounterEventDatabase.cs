using Engine.Diagnostics;
using Engine.Loop;
using Talvik.Common.Data;
using Talvik.Encounters;
using Talvik.Roster;

namespace Talvik.Generation;

/// <summary>All fights, found by the clique of their foes.</summary>
public sealed class EncounterEventDatabase : Database<EncounterEvent>
{
    /// <summary>The fights in which one and the same foe has the clique and is a boss, or is none.</summary>
    public List<EncounterEvent> GetEncounterEventsOfType(ElementalType? mainType, bool isBossEncounter) =>
        _contents.FindAll(fight => fight.AllEnemies().Any(enemy => enemy.StatsConfig?.Type == mainType && enemy.IsBoss == isBossEncounter));

    /// <summary>Draws one of the fights that fit.</summary>
    public EncounterEvent? GetEncounterEventOfType(ElementalType? mainType, bool isBossEncounter)
    {
        var fights = GetEncounterEventsOfType(mainType, isBossEncounter);
        if (fights.Count > 0) return fights[GameRandom.Below(fights.Count)];
        Log.Error($"Couldn't find encounter event matching type {mainType} and is boss = {isBossEncounter}");
        return null;
    }
}
