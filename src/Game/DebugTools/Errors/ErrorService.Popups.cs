/*
 * Turns the head of the queue into models for two popups. The same log goes to the log popup while
 * _reporterVisible is false and to the reporter form while it is true; the other stream gives
 * null, as both do when no log waits or the build is in presentation mode. The callbacks in the
 * models pop or clear the queue, switch _reporterVisible or rename the reporter, and the streams
 * then yield new models.
 */
using System.Text;
using System.Text.Json.Serialization;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Analytics;
using Talvik.Build;
using Talvik.Config;
using Talvik.Files;
using Talvik.Logging;

namespace Talvik.DebugTools.Errors;

// What testers see of the queue.
public sealed partial class ErrorService
{
    public const string REPORTER_NAME_KEY = "Talvik.Errors.ReporterName";

    [Inject] private IConfigService _configService = null!;
    [Inject] private BuildInfo _buildInfo = null!;
    [Inject] private IBreadcrumbs _analytics = null!;
    [Inject] private LogReporter _logger = null!;
    [Inject] private PlayerSettings _playerSettings = null!;
    [Inject] private Device _device = null!;
    [Inject] private HostProgram _program = null!;

    private readonly CurrentValue<bool> _reporterVisible = new(false);
    private readonly CurrentValue<(ReportStatus Status, string? Error)> _reportStatus = new(default);
    private CurrentValue<string>? _reporterName;

    /// <summary>
    /// Uninitialised must stay first: it is the default value that opening the form writes, shown
    /// as an empty status with both buttons enabled.
    /// </summary>
    public enum ReportStatus { Uninitialised, InProgress, Success, Failed }

    /// <summary>
    /// Created on first use, because the settings are not injected yet when field initialisers run.
    /// </summary>
    private CurrentValue<string> ReporterName => _reporterName ??= new(_playerSettings.GetString(REPORTER_NAME_KEY, "Guest"));

    /// <summary>
    /// LoggerInfo is a record, so two logs with the same content are equal by value. Comparing
    /// references lets the second one through as a new log, while the same head published again is
    /// dropped.
    /// </summary>
    private Observable<LoggerInfo?> ShownLog =>
        _currentLog.DistinctUntilChanged(ReferenceEqualityComparer.Instance as IEqualityComparer<LoggerInfo?>)
        .CombineLatest(_configService.ObserveConfig<BuildConfig>(), static (log, build) => build.PresentationMode ? null : log);

    /// <summary>
    /// The result includes the scheme: "a" and "b" give "Basic YTpi".
    /// </summary>
    public static string GetAuthHeader(string username, string password) =>
        "Basic " + Convert.ToBase64String(Encoding.Latin1.GetBytes($"{username}:{password}"));

    /// <summary>Sends nothing, and leaves the status as it is: no service takes reports yet. Testers copy them instead.</summary>
    public Task ReportError(string reporter, ErrorMetadata metadata) => Task.CompletedTask;

    /// <summary>
    /// Shared with the log popup, so its label and the LogType of a report read the same.
    /// </summary>
    public static string NameOf(LogKind type) => type == LogKind.Info ? "Log" : type.ToString();

    /// <summary>
    /// Collected when the tester copies or reports, not when the message was logged, so the log
    /// lines and breadcrumbs can include later events.
    /// </summary>
    public ErrorMetadata GenerateErrorMetadata(LoggerInfo logger) => new(null, _device.Id, _device.Model, NameOf(logger.Type),
        logger.Message, logger.StackTrace, _logger.LastLogLines(20, 0), _analytics.GetBreadcrumbs());

    public Observable<LoggerPopupModel?> ObserveLoggerPopupModel() => ShownLog.CombineLatest(_reporterVisible, (log, isReporting) =>
        log == null || isReporting ? null : new LoggerPopupModel(_buildInfo, log)
        {
            OnCopyToClipboardPressed = () => _program.CopyText(string.Join('\n', GenerateErrorMetadata(log).ToArray())),
            OnReportPressed = () =>
            {
                // Reset before the form becomes visible, so that its first model carries no
                // earlier result.
                _reportStatus.Value = default;
                _reporterVisible.Value = true;
            },
            OnContinuePressed = PopLog,
            OnIgnoreAllPressed = IgnoreLogs,
        });

    /// <summary>
    /// Closing the form leaves the log in the queue, so the log popup returns with the same log.
    /// OnReportPressed captures the name of its own model, which is current because a rename yields
    /// a new model.
    /// </summary>
    public Observable<ErrorReporterModel?> ObserveErrorReporterModel() =>
        ShownLog.CombineLatest(_reporterVisible, ReporterName, _reportStatus, (log, isReporting, name, report) =>
            log == null || !isReporting ? null : new ErrorReporterModel
            {
                ReporterName = name,
                ReportStatus = report.Status,
                ReportError = report.Error,
                OnNameChanged = Rename,
                OnReportPressed = () => ReportError(name, GenerateErrorMetadata(log)).Detach(),
                OnClosePressed = () => _reporterVisible.Value = false,
            });

    private void Rename(string name)
    {
        _playerSettings.SetString(REPORTER_NAME_KEY, name);
        ReporterName.Value = name;
    }

    /// <summary>A ticket as a support desk takes it.</summary>
    public sealed class TicketRequestBody
    {
        [JsonPropertyName("name")] public string? Name;
        [JsonPropertyName("detailedDescription")] public string? Description;
        [JsonPropertyName("widgetCommonId")] public string? WidgetId;
        [JsonPropertyName("tagIds")] public string[] TagIds = [];
    }
}
