using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Encounters;
using Talvik.Map;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>Draws the rooms of the run row by row, and scrolls to the party's.</summary>
public sealed class EncounterMap : AbstractViewModel<EncounterMapModel>
{
    [Authored(Required = true)] private EncounterMapNode _nodePrefab = null!;
    [Authored(Required = true)] private SceneObject _mapRowContainerPrefab = null!;

    /// <summary>Holds the rows, and is as wide as the longest.</summary>
    [Authored(Required = true)] private SceneObject _mapContainer = null!;
    [Authored] private ScrollView? _mapScroller;

    [Inject] private readonly EncounterService _encounterService = null!;

    private readonly List<SceneObject> _spawnedObjects = [];
    private UiRect? _rowToShow;

    protected override void OnStarted() => Keep(_encounterService.CreateEncounterMapModel().Subscribe(model => Model = model));

    /// <summary>The rows have their positions only when the map is shown and laid out.</summary>
    protected override void OnLateFrame()
    {
        if (_rowToShow == null) return;
        _mapScroller?.Show(_rowToShow, instant: true);
        _rowToShow = null;
    }

    protected override void OnModelChanged()
    {
        if (Model == null) return;
        foreach (var row in _spawnedObjects) row.DestroyNow();
        _spawnedObjects.Clear();
        _rowToShow = null;
        foreach (var cells in Model.Nodes)
        {
            var row = _mapRowContainerPrefab.Copy(_mapContainer);
            _spawnedObjects.Add(row);
            foreach (var cell in cells) _nodePrefab.Copy(row).Model = cell;
            if (cells.Exists(static cell => cell.Occupied)) _rowToShow = (UiRect)row.Transform;
        }
    }
}
