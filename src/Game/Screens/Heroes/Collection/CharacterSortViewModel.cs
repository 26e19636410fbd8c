using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The two buttons that choose the order of a list of heroes.</summary>
public sealed class CharacterSortViewModel : AbstractViewModel<CharacterSortModel>
{
    /// <summary>Steps to the next sort key, which its label names.</summary>
    [Authored(Required = true)] private Button _sortButton = null!;
    [Authored(Required = true)] private Label _sortButtonLabel = null!;

    /// <summary>An arrow that points up, and is flipped while the highest come first.</summary>
    [Authored(Required = true)] private Image _sortDirectionImage = null!;
    [Authored(Required = true)] private Button _reverseSortButton = null!;

    [Inject] private readonly CharacterSortFilterService _characterSortFilterService = null!;

    protected override void OnStarted()
    {
        OnClick(_sortButton, model => () => model.OnSortOptionChanged?.Invoke(model.GetNextSortOption()));
        OnClick(_reverseSortButton, model => () => model.OnReverseSortChanged?.Invoke(!model.ReverseSort));
        Keep(_characterSortFilterService.ObserveCharacterSortModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _sortButtonLabel.Text = Model.SortOption == CharacterSortOption.PowerLevel ? "Power level" : Model.SortOption.ToString();
        _sortDirectionImage.Transform.LocalScale = new Vector3(1, Model.ReverseSort ? -1 : 1, 1);
    }
}
