/*
 * Mirrors the selection model that the service emits: each emission is assigned to Model, and
 * OnModelChanged redraws the rating, the chosen summon and the buttons from it. Clicks change
 * nothing here themselves; they run callbacks that the model carries. The base class adds the
 * message for a refused second summon, so its OnStarted has to run too.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Summons;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The screen on which the player chooses the summon to take along.</summary>
public sealed class SummonSelectionScreenViewModel : SummonScreenViewModel<SummonSelectionScreenModel>
{
    [Authored(Required = true)] private SquadRatingViewModel _squadRating = null!;
    [Authored(Required = true)] private Image _equippedSummonIcon = null!;

    /// <summary>Takes the colour of the chosen summon's clique.</summary>
    [Authored(Required = true)] private Image _equippedSummonIconBackground = null!;

    /// <summary>Shown with a chosen summon, and without one.</summary>
    [Authored(Required = true)] private SceneObject _summonLayout = null!;
    [Authored(Required = true)] private SceneObject _noSummonLayout = null!;
    [Authored(Required = true)] private SummonSelectionButtonViewModel _summonButtonPrefab = null!;
    [Authored(Required = true)] private SceneObject _summonButtonLayout = null!;

    /// <summary>The chosen summon, whom a click puts back.</summary>
    [Authored(Required = true)] private Button _equippedButton = null!;

    /// <summary>Leaves the screen and keeps the choice.</summary>
    [Authored(Required = true)] private Button _backButton = null!;

    [Inject("noElement")] private readonly Colour _noElementColour;

    private readonly ViewList<SummonSelectionButtonModel> _spawnedSummonButtons = new();

    protected override void OnStarted()
    {
        base.OnStarted();
        OnClick(_backButton, model => model.OnBackClicked);
        // The callback is borrowed from the button of the equipped summon. With none equipped,
        // Find gives null and so does the whole expression.
        OnClick(_equippedButton, static model => model.SummmonButtons.Find(static summon => summon.Equipped)?.OnClicked);
        Keep(SummonSelectionService.ObserveSummonSelectionModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _squadRating.Model = Model.SquadRating;
        _equippedSummonIcon.Sprite = Model.EquippedSummonIcon;
        // An element without a colour gets the injected one, so the background doesn't keep that
        // of an earlier summon.
        _equippedSummonIconBackground.Colour = Model.EquippedSummonElement.Colour ?? _noElementColour;
        // The icon decides between the two layouts: exactly one is active, and a null icon counts
        // as no summon.
        _summonLayout.Active = Model.EquippedSummonIcon != null;
        _noSummonLayout.Active = Model.EquippedSummonIcon == null;
        _spawnedSummonButtons.Show(Model.SummmonButtons, _summonButtonPrefab, _summonButtonLayout);
    }
}
