using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Rewards;
using Talvik.Screens.Widgets;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>A hero's card in a list, with the tokens towards the next rank.</summary>
public sealed class SquadMemberSelectionPanelViewModel : AbstractViewModel<SquadMemberSelectionPanelModel>
{
    /// <summary>Shown while the hero is in the squad.</summary>
    [Authored] private SceneObject? _selectedOverlay;
    [Authored(Required = true)] private CharacterPanelViewModel _characterPanel = null!;

    /// <summary>Tell how the hero's clique fares against the realm's foes.</summary>
    [Authored] private SceneObject? _strongTypeMarker, _weakTypeMarker;

    /// <summary>Takes the token text's position while the hero can rank up.</summary>
    [Authored(Required = true)] private Label _rankUpText = null!;
    [Authored(Required = true)] private Label _tokenText = null!;
    [Authored(Required = true)] private Image _tokenProgressBar = null!;

    /// <summary>Lies behind the token bar, and also counts the diplomas that stand in for tokens.</summary>
    [Authored(Required = true)] private Image _wildcardTokenProgressBar = null!;
    [Authored] private Colour _progressBarColour = Colour.White;
    [Authored] private Colour _rankUpBarColour = Colour.White;
    [Authored] private SceneObject? _levelUpOverlay;

    /// <summary>Counts the skill points that wait to be spent.</summary>
    [Authored] private CtaViewModel? _cta;
    [Authored(Required = true)] private Button _button = null!;
    [Authored] private Button? _viewButton;

    /// <summary>The place of a hero who is not found yet.</summary>
    [Authored] private Button? _unknownButton;

    public Button Button => _button;

    protected override void OnStarted()
    {
        OnClick(_button, model => model.OnClicked);
        OnClick(_viewButton, model => model.OnViewClicked);
        OnClick(_unknownButton, model => () => model.OnUnknownClicked?.Invoke(_unknownButton!.Rect));
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        bool known = !model.Character.Locked;
        _selectedOverlay?.Active = model.Selected;
        _button.Image?.Chosen = model.Selected;
        _characterPanel.Model = model.Character;
        FaresHere.Show(known ? model.TypeDamageModifier : 1, model.Trouble, model.Character.Role, _strongTypeMarker, _weakTypeMarker);
        _levelUpOverlay?.Active = model.CanLevelUp;
        _cta?.Model = model.Cta;
        _button.Enabled = known && model.OnClicked != null;
        _viewButton?.Object.Active = known;
        _unknownButton?.Enabled = !known && model.OnUnknownClicked != null;
        ShowTokens(model, known);
    }

    private void ShowTokens(SquadMemberSelectionPanelModel model, bool known)
    {
        _rankUpText.Object.Active = model.CanRankUp;
        _tokenText.Object.Active = !model.CanRankUp;
        _tokenText.Text = model.NextRankCost == null ? "Max Rank" : $"{model.Tokens}/{model.NextRankCost}";
        _tokenProgressBar.FillAmount = TokenProgress.Share(model.Tokens, model.NextRankCost);
        _tokenProgressBar.Colour = model.CanRankUp ? _rankUpBarColour : _progressBarColour;
        _wildcardTokenProgressBar.FillAmount = known ? TokenProgress.Share(model.Tokens + model.TokenAlternatives, model.NextRankCost) : 0;
    }
}
