/*
 * Lists the known server environments once a config is available and passes the picked key to the
 * environment service.
 */
using Engine.Injection;
using R3;
using Talvik.Backend;
using Talvik.DebugTools.Errors;

namespace Talvik.DebugTools.Pages;

public sealed class DebugServerEnvironment() : DebugPage("Server")
{
    [Inject] private ServerEnvironmentService _serverEnvironmentService = null!;

    protected override void AddRows() => Follow(_serverEnvironmentService.ObserveConfig.WhereNotNull(), current =>
    {
        // Missing static config gives an empty list, from which nothing can be picked.
        var known = _serverEnvironmentService.StaticConfig?.Environments?.ToList() ?? [];
        AddLabel("Select an environment and then restart the game");
        AddDropdown(null, known, entry => entry.Key, entry => _serverEnvironmentService.ChangeEnvironment(entry.Key),
            known.FindIndex(entry => entry.Value == current));
        // Dots become zeros, so version 1.2.3 shows as 10203.
        AddLabel($"Current version badge {ErrorMetadata.AppVersion.Replace('.', '0')}");
    });
}
