/*
 * Builds two rows of filter buttons from the model that the sort and filter service emits. Every
 * button carries a complete filter, and a click hands it to the model's OnFilterChanged rather
 * than changing anything here. The rows are built again when the model changes, and a button
 * counts as selected when its filter equals the model's.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The buttons that filter a list of heroes by clique and role. The filter is cleared whenever they come back.</summary>
public sealed class CharacterFilterViewModel : AbstractViewModel<CharacterFilterModel>
{
    /// <summary>The row of clique buttons, and the template of one.</summary>
    [Authored(Required = true)] private SceneObject _typeFilterLayout = null!;
    [Authored(Required = true)] private ElementButtonViewModel _typeFilterPrefab = null!;

    /// <summary>The row of role buttons, and the template of one.</summary>
    [Authored(Required = true)] private SceneObject _roleFilterLayout = null!;
    [Authored(Required = true)] private ElementButtonViewModel _roleFilterPrefab = null!;

    [Inject] private readonly CharacterSortFilterService _characterSortFilterService = null!;
    [Inject] private readonly ElementalTypeDatabase _elementalTypeDatabase = null!;
    [Inject] private readonly CharacterRoleVisuals _characterRoleVisuals = null!;

    private readonly ViewList<ElementButtonModel> _spawnedTypeFilterButtons = new(), _spawnedRoleFilterButtons = new();

    protected override void OnStarted()
    {
        Keep(_characterSortFilterService.ObserveCharacterFilterModel().Subscribe(model => Model = model));
        // Comes after the subscription, because without a model there is no callback to invoke and
        // the call does nothing.
        ShowEverybody();
    }

    protected override void OnEnabled() => ShowEverybody();

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        var filter = Model.Filter;
        // The leading null becomes the button labelled ALL, which lifts this row's condition only.
        ElementalType?[] elements = [null, .. _elementalTypeDatabase.GetAllContents()];
        CharacterRole?[] roles = [null, .. Enum.GetValues<CharacterRole>()];
        // A choice replaces one half of the filter and keeps the other: with element A and role B
        // set, the button for element C carries C and B.
        _spawnedTypeFilterButtons.Show([.. elements.Select(element => Choice(element, null, filter with { Element = element }))],
            _typeFilterPrefab, _typeFilterLayout);
        _spawnedRoleFilterButtons.Show([.. roles.Select(role => Choice(null, role, filter with { Role = role }))],
            _roleFilterPrefab, _roleFilterLayout);
    }

    private void ShowEverybody() => Model?.OnFilterChanged?.Invoke(default);

    private ElementButtonModel Choice(ElementalType? element, CharacterRole? role, CharacterFilter filter) => new(element)
    {
        Name = element?.Name ?? role?.ToString() ?? "ALL",
        Icon = role != null ? _characterRoleVisuals.GetVisuals(role.Value).Icon : element?.Icon,
        Colour = element?.Colour ?? default,
        Selected = filter == Model?.Filter,
        OnClicked = () => Model?.OnFilterChanged?.Invoke(filter),
    };
}
