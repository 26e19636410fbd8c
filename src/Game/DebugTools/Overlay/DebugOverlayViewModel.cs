/*
 * Puts the measured frame rate on a label while the quality configuration asks for it. Both
 * subscriptions start when the view is enabled and end when it is disabled: one replaces the
 * model, which decides whether the label is active, and the other writes the rate.
 */
using System.Globalization;
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Config;
using Talvik.Quality;
using Talvik.UI;

namespace Talvik.DebugTools.Overlay;

public sealed class DebugOverlayModel
{
    public bool ShowFPS = true;
}

/// <summary>Shows the frame rate, once a tester has asked for it on the debug menu's quality page.</summary>
public sealed class DebugOverlayViewModel : AbstractViewModel<DebugOverlayModel>
{
    [Authored(Required = true)] private Label _fpsText = null!;

    [Inject] private IConfigService _configService = null!;
    [Inject] private QualityService _qualityService = null!;

    private readonly CompositeDisposable _disposables = [];

    protected override void OnEnabled()
    {
        _disposables.Add(_configService.ObserveConfig<DebugQualityConfig>()
            .Subscribe(config => Model = new DebugOverlayModel { ShowFPS = config.ShowFPS }));
        _disposables.Add(_qualityService.ObserveFPS().Subscribe(rate =>
        {
            // Rates that arrive before there is a model, or while the display is off, are dropped
            // without formatting any text.
            if (Model is { ShowFPS: true }) _fpsText.Text = rate.ToString("0.0", CultureInfo.CurrentCulture);
        }));
    }

    /// <summary>
    /// Clear, unlike Dispose, leaves the collection open, so enabling the view again can add new
    /// subscriptions.
    /// </summary>
    protected override void OnDisabled() => _disposables.Clear();
    /// <summary>
    /// A missing model hides the label too.
    /// </summary>
    protected override void OnModelChanged() => _fpsText.Object.Active = Model is { ShowFPS: true };
}
