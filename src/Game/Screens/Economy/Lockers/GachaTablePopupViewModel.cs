/*
 * Lists what a locker can give, in a popup whose door is sized to its contents. GachaService
 * streams the model; OnModelChanged shows the entries through a ViewList and then works out the
 * door's height from the grid's columns and cell size.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Gacha;
using Talvik.Loot;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The inside of a locker's door: its odds.</summary>
public sealed class GachaTablePopupViewModel : AbstractViewModel<GachaTablePopupModel>
{
    [Authored(Required = true)] private Label _title = null!;
    [Authored(Required = true)] private Label _description = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;
    [Authored(Required = true)] private SceneObject _entryParentTransform = null!;
    [Authored(Required = true)] private RewardItemPreviewViewModel _popupEntryPrefab = null!;

    /// <summary>Becomes lower where there are few things, and scrolls where there are many.</summary>
    [Authored(Required = true)] private SceneObject _door = null!;
    [Authored] private float _tallestDoor = 620;

    /// <summary>Units of the door above and below its rows.</summary>
    [Authored] private float _frame = 250;

    [Inject] private readonly GachaService _gachaService = null!;

    private readonly ViewList<RewardItemPreviewModel> _spawnedElements = new();

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.DismissAction);
        Keep(_gachaService.ObserveGachaPopupModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        (_title.Text, _description.Text) = (Model.Title, Model.Description);
        _spawnedElements.Show(Model.TableEntries, _popupEntryPrefab, _entryParentTransform);
        var grid = _entryParentTransform.Get<Grid>()!;
        // Division rounded up: with 3 columns, 7 entries give (7 + 2) / 3 = 3 rows and 6 give 2.
        // The grid must have at least one column.
        int rows = (Model.TableEntries.Count + grid.Columns - 1) / grid.Columns;
        var door = (UiRect)_door.Transform;
        // With the default values and 100 units for a cell and its gap, 3 rows make 550, while 4
        // would make 650 and are held at 620. The width stays as it was.
        door.Size = new Vector2(door.Size.X, MathF.Min(_tallestDoor, _frame + rows * (grid.Cell.Y + grid.Gap.Y)));
    }
}
