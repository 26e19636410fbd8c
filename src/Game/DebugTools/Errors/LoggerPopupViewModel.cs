/*
 * Shows the log that ErrorService offers and stops game time while it is visible. A model arrives
 * for each log to show, or null for none; its texts go into the labels. Clicks run the model's
 * callbacks, which change the queue or open the reporter form, and the service answers with the
 * next model.
 */
using Engine.Content;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Build;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.DebugTools.Errors;

/// <summary>
/// Copies the texts once, as a LoggerInfo does not change. ErrorService sets the callbacks when it
/// creates the model.
/// </summary>
public sealed class LoggerPopupModel(BuildInfo buildInfo, LoggerInfo logger)
{
    public string BuildInfo = buildInfo.ToDisplayString();
    public LogKind LogType = logger.Type;
    public string LogMessage = logger.Message;
    public string LogStackTrace = logger.StackTrace;
    public Action? OnCopyToClipboardPressed;
    public Action? OnReportPressed;
    public Action? OnContinuePressed;
    public Action? OnIgnoreAllPressed;
}

/// <summary>Shows a tester the oldest logged problem. The game stands still meanwhile.</summary>
public sealed class LoggerPopupViewModel : AbstractViewModel<LoggerPopupModel>
{
    [Authored(Required = true)] private Label _buildInfoText = null!;
    [Authored(Required = true)] private Label _logType = null!;
    [Authored(Required = true)] private Label _logMessage = null!;
    [Authored(Required = true)] private Label _logCallStack = null!;
    [Authored(Required = true)] private Button _copyToClipboardButton = null!;
    [Authored(Required = true)] private Button _reportErrorButton = null!;
    [Authored(Required = true)] private Button _continueButton = null!;
    [Authored(Required = true)] private Button _ignoreAllButton = null!;

    [Inject] private ErrorService _errorService = null!;
    [Inject] private TimeService _timeService = null!;

    protected override void OnStarted()
    {
        // Picks the callback from a model instead of binding one here, since every model brings
        // its own and none exists yet.
        OnClick(_copyToClipboardButton, model => model.OnCopyToClipboardPressed);
        OnClick(_reportErrorButton, model => model.OnReportPressed);
        OnClick(_continueButton, model => model.OnContinuePressed);
        OnClick(_ignoreAllButton, model => model.OnIgnoreAllPressed);
        Keep(_errorService.ObserveLoggerPopupModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        // Comes before the visibility check, so that time runs again when the model becomes null.
        // When one log follows another, it also takes the old factor away before a new one is
        // added.
        _timeService.TimeScaleFactor.RemoveFactor(this, this);
        if (!ShowOrHide()) return;
        // The 0 is what stops the game. The factor must be added under the same object that the
        // removal above names.
        _timeService.TimeScaleFactor.AddFactor(this, new(this, 0));
        _buildInfoText.Text = Model.BuildInfo;
        _logType.Text = ErrorService.NameOf(Model.LogType);
        _logMessage.Text = Model.LogMessage;
        _logCallStack.Text = Model.LogStackTrace;
    }
}
