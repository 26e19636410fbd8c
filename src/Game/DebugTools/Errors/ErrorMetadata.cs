/*
 * Joins one logged problem with facts about the app, the runtime and the machine, and turns both
 * into labelled lines. The record's parameters belong to one problem, while the static properties
 * describe the running process. ErrorService fills a record when a tester copies or reports a log.
 */
using System.Runtime.InteropServices;

namespace Talvik.DebugTools.Errors;

/// <summary>All that a developer needs to know about one logged problem.</summary>
public readonly record struct ErrorMetadata(
    string? Details, string DeviceId, string DeviceModel, string LogType, string LogMessage, string LogCallstack, string PlayerLog,
    string Breadcrumbs)
{
    public static string AppId => "com.quarvel.talvik";
    public static string AppVersion => typeof(ErrorMetadata).Assembly.GetName().Version?.ToString(3) ?? "";
    public static string AppProductName => "Talvik";
    public static string AppCompanyName => "Quarvel";
    public static string AppEngineVersion => RuntimeInformation.FrameworkDescription;
    public static string DeviceOS => RuntimeInformation.OSDescription;
    public static string DeviceName => Environment.MachineName;

    /// <summary>
    /// A null Details still gives its line, with nothing after the label, so the number and order
    /// of lines stay the same.
    /// </summary>
    public string[] ToArray() =>
    [
        $"Details: {Details}", $"AppId: {AppId}", $"AppVersion: {AppVersion}", $"AppProductName: {AppProductName}",
        $"AppCompanyName: {AppCompanyName}", $"AppEngineVersion: {AppEngineVersion}", $"DeviceOS: {DeviceOS}", $"DeviceId: {DeviceId}",
        $"DeviceName: {DeviceName}", $"DeviceModel: {DeviceModel}", $"LogType: {LogType}", $"LogMessage: {LogMessage}",
        $"LogCallstack: {LogCallstack}", $"PlayerLog: {PlayerLog}", $"Breadcrumbs: {Breadcrumbs}",
    ];
}
