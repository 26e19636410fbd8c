/*
 * Draws one tab button and passes its clicks to the current model's OnClicked. The authored tab
 * decides which model is observed from the collection service, and a model change recolours the
 * background and the name. A second stream feeds the optional badge, apart from the tab's own
 * model.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Collection;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>One half of the switch between the album's heroes and its summons.</summary>
public sealed class CollectionScreenTabViewModel : AbstractViewModel<CollectionScreenTabModel>
{
    [Authored] private CollectionTab _tab;

    /// <summary>Takes one of the two colours.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored] private Colour _selectedColour = Colour.White;
    [Authored] private Colour _unselectedColour = Colour.White;

    /// <summary>The tab's name, which is white until the tab is selected.</summary>
    [Authored(Required = true)] private Label _text = null!;
    [Authored] private Colour _selectedTextColour = Colour.Black;
    [Authored] private CtaViewModel? _cta;
    [Authored(Required = true)] private Button _button = null!;

    [Inject] private readonly CollectionService _collectionService = null!;

    protected override void OnStarted()
    {
        OnClick(_button, model => model.OnClicked);
        Keep(_collectionService.ObserveTabModel(_tab).Subscribe(model => Model = model));
        // The heroes' tab follows the service's badge; any other tab gets a single default model,
        // so its badge is still set once.
        var badge = _tab == CollectionTab.Characters ? _collectionService.ObserveCharacterCta() : Observable.Return(new CtaModel());
        Keep(badge.Subscribe(cta => _cta?.Model = cta));
    }

    /// <summary>
    /// A missing model counts as unselected, so the tab takes the unselected colours instead of
    /// hiding.
    /// </summary>
    protected override void OnModelChanged() =>
        (_background.Colour, _text.Colour) = Model?.Selected == true
            ? (_selectedColour, _selectedTextColour)
            : (_unselectedColour, Colour.White);
}
