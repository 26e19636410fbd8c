using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Credits;
using Talvik.Settings;
using Talvik.UI;

namespace Talvik.Screens.Menus;

/// <summary>The credits. They scroll by themselves, except while the player drags them.</summary>
public sealed class CreditsScreenViewModel : AbstractViewModel<CreditsScreenModel>
{
    [Authored(Required = true)] private CreditsDefinition _creditsDef = null!;
    [Authored(Required = true)] private Label _title = null!;
    [Authored(Required = true)] private CreditsCompanyPoolViewModel _companies = null!;
    [Authored(Required = true)] private DragDetectScrollRect _scroller = null!;

    /// <summary>Acceleration of the scrolling, in units per second squared.</summary>
    [Authored] private float _scrollAcceleration = 10;

    /// <summary>Top speed of the scrolling, in units a second.</summary>
    [Authored] private float _scrollMaxSpeed = 10;
    [Authored(Required = true)] private Button _dismissButton = null!;

    /// <summary>The area around the panel, which closes the screen too.</summary>
    [Authored(Required = true)] private Button _backgroundButton = null!;

    [Inject] private readonly SettingsService _settingsService = null!;

    private float _scrollSpeed;

    protected override void OnStarted()
    {
        _companies.Model = _creditsDef.Companies.ConvertAll(company => new CreditsCompanyModel(company));
        OnClick(_dismissButton, model => model.DismissClicked);
        OnClick(_backgroundButton, model => model.DismissClicked);
        Keep(_settingsService.ObserveCreditsScreenModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _title.Text = Model.Title;
        _scrollSpeed = 0;
    }

    protected override void OnFrame()
    {
        _scrollSpeed = _scroller.Dragging ? 0 : MathF.Min(_scrollSpeed + _scrollAcceleration * GameTime.RealDelta, _scrollMaxSpeed);
        if (_scrollSpeed > 0) _scroller.Move(new Vector2(0, _scrollSpeed * GameTime.RealDelta));
    }
}
