/*
 * Binds the reporter form to the models that ErrorService streams. Typing and clicks go back
 * through the callbacks in the current model; the service changes its state, and that brings a new
 * model, which is written into the controls.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.UI;

namespace Talvik.DebugTools.Errors;

public sealed class ErrorReporterModel
{
    public string ReporterName = "";
    public ErrorService.ReportStatus ReportStatus;
    public string? ReportError;
    public Action<string>? OnNameChanged;
    public Action? OnReportPressed;
    public Action? OnClosePressed;
}

/// <summary>Asks who reports an error, and says how the report went.</summary>
public sealed class ErrorReporterViewModel : AbstractViewModel<ErrorReporterModel>
{
    [Authored(Required = true)] private TextInput _reporterName = null!;
    [Authored(Required = true)] private Label _reportStatus = null!;
    [Authored(Required = true)] private Button _reportButton = null!;
    [Authored(Required = true)] private Button _closeButton = null!;
    [Authored] private Colour _sentColour = Colour.White;
    [Authored] private Colour _failedColour = Colour.White;

    [Inject] private ErrorService _errorService = null!;

    protected override void OnStarted()
    {
        // Looks up Model when the text changes, so the newest callback is used and typing without
        // a model does nothing.
        Keep(_reporterName.Changed.Subscribe(name => Model?.OnNameChanged?.Invoke(name)));
        OnClick(_reportButton, model => model.OnReportPressed);
        OnClick(_closeButton, model => model.OnClosePressed);
        Keep(_errorService.ObserveErrorReporterModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        // Model is used without a null check from here on, so ShowOrHide must return false when
        // there is none.
        if (!ShowOrHide()) return;
        // Each typed name comes back in a new model. Writing only a differing text leaves the
        // field alone while the tester types, and the silent setter avoids sending the service's
        // own name back as a rename.
        if (_reporterName.Text != Model.ReporterName) _reporterName.SetSilently(Model.ReporterName);
        (_reportStatus.Text, _reportStatus.Colour, _reportButton.Interactable, _closeButton.Interactable) = Model.ReportStatus switch
        {
            ErrorService.ReportStatus.InProgress => ("Reporting...", Colour.White, false, false),
            ErrorService.ReportStatus.Success => ("Ticket Reported!", _sentColour, false, true),
            ErrorService.ReportStatus.Failed => ($"Ticket Failed: {Model.ReportError}", _failedColour, true, true),
            _ => ("", Colour.White, true, true),
        };
    }
}
