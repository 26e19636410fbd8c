/*
 * Asks the figure store for the current room's figures at the start, then, whenever a room has
 * finished loading, for those behind its unlocked doors. Without a figure store it does nothing.
 */
using Engine.Figures;
using Engine.Figures.Recipes;
using Engine.Figures.Store;
using Engine.Injection;
using Engine.Objects;
using Engine.Scenery;
using R3;

namespace Talvik.Encounters;

/// <summary>Has workers build the figures of the rooms behind the doors while the party fights, so that a room change is short.</summary>
public sealed class RoomsAhead : Behaviour
{
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly RecipeInfo _recipes = null!;
    [Inject(Optional = true)] private readonly FigureStore? _figures = null;

    protected override void OnStarted()
    {
        if (_figures == null) return;
        if (_encounterService.CurrentEncounterValue is { } first) Build(first, _figures);
        Keep(_encounterService.EncounterLoadingComplete.Subscribe(_ =>
        {
            foreach (var next in _encounterService.CurrentEncounterValue?.Transitions ?? [])
                if (!next.Locked) Build(next, _figures);
        }));
    }

    private void Build(EncounterConfig room, FigureStore figures)
    {
        // The sun's direction that the models are built with comes from the room's Place, so a
        // room without one is skipped.
        if (room.Scene?.Root is not { } scene || scene.GetBelow<Place>(withInactive: true) is not { } place) return;
        // A missing wildcard or template stays in the sequence as null and yields no models below.
        var bodies = room.Event?.AllEnemies().Append(room.Wildcard).Select(static enemy => enemy?.VisualsTemplate) ?? [];
        var things = bodies.Append(room.EncounterReward.VisualChestPrefab).Select(static template => template?.Root).Prepend(scene);
        var sun = place.Light.TowardsSun;
        foreach (var model in things.SelectMany(static root => root?.GetAllBelow<Model>(withInactive: true) ?? []))
            model.BuildAhead(figures, sun);
        // Door leaves get their figures only when RoomSet prepares the room, so the search through
        // the models cannot find them and their names come from the recipe.
        foreach (string leaf in scene.GetBelow<RoomSet>(withInactive: true)?.Leaves(_recipes) ?? []) figures.Figure(leaf);
    }
}
