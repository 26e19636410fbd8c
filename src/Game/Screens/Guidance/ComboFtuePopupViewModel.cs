/*
 * Shows a popup of several pages, one at a time, for the model that FtueService streams. Each new
 * model starts again at the first page; the single button then steps through ShowPage until the
 * last page, where it runs the model's dismiss action.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>The wall chart about combos: one button turns its pages and then closes it.</summary>
public sealed class ComboFtuePopupViewModel : AbstractViewModel<ComboFtuePopupModel>
{
    /// <summary>The pages.</summary>
    [Authored] private SceneObject[] _contentsList = [];
    [Authored(Required = true)] private Label _dismissButtonText = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly FtueService _ftueService = null!;

    private int _contentsIndex;

    /// <summary>
    /// With 3 pages this is true at index 0 and 1. With no pages it is false at once, so the button
    /// reads "Ok" and dismisses.
    /// </summary>
    private bool HasNextPage => _contentsIndex < _contentsList.Length - 1;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => HasNextPage ? () => ShowPage(_contentsIndex + 1) : model.DismissClicked);
        Keep(_ftueService.ObserveComboFtuePopupModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (ShowOrHide()) ShowPage(0);
    }

    private void ShowPage(int index)
    {
        _contentsIndex = index;
        for (int i = 0; i < _contentsList.Length; i++) _contentsList[i].Active = i == index;
        // Reads the index set above, so the assignment must come first.
        _dismissButtonText.Text = HasNextPage ? "Next" : "Ok";
    }
}
