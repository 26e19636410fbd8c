/*
 * Shows the player's name, level and experience, as the player service reports them. OnStarted
 * subscribes to the service, each reported model is stored in Model, and OnModelChanged copies it
 * to the labels, the bar and the optional badge and button.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Player;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>The player's name, level and experience.</summary>
public sealed class PlayerNameplateViewModel : AbstractViewModel<PlayerNameplateModel>
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private Label _level = null!;
    [Authored(Required = true)] private Label _xp = null!;
    [Authored(Required = true)] private Image _xpProgressBar = null!;
    [Authored] private CtaViewModel? _cta;

    /// <summary>A click opens the level track, and the badge counts the rewards that wait there.</summary>
    [Authored] private bool _clickable = true;
    [Authored] private Button? _button;

    [Inject] private readonly IPlayerService _playerService = null!;

    protected override void OnStarted()
    {
        OnClick(_button, model => model.OnClicked);
        // _clickable goes to the service, which builds the model; this class does not read it
        // again and goes by whether OnClicked is there.
        Keep(_playerService.ObservePlayerNameplateModel(_clickable).Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _name.Text = model.Name;
        _level.Text = NumberTexts.Of(model.Level + 1);
        _xp.Text = model.IsMaxLevel ? NumberTexts.Of(model.Xp) : $"{model.Xp}/{model.NextLevelXp}";
        // The cast keeps the fraction: 150 of 200 fills 0.75 of the bar. Without a next level's
        // amount the bar stays empty instead of dividing by zero.
        _xpProgressBar.FillAmount = model.NextLevelXp > 0 ? (float)model.Xp / model.NextLevelXp : 0;
        _cta?.Model = model.Cta;
        _button?.Enabled = model.OnClicked != null;
    }
}
