using System.Text.Json.Serialization;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Services;
using Talvik.Files;

namespace Talvik.Backend;

/// <summary>
/// Tells which backend the game talks to: the one chosen on this device, or the default of those that came with the game.
/// </summary>
public sealed class ServerEnvironmentService(LocalFileHandler localFileHandler) : IInitializable, IDisposable
{
    private const string FileName = "config.json";

    private readonly string _configPath = Path.Combine(LocalFileHandler.InternalStorage, FileName);
    private readonly string _staticConfigPath = Path.Combine(LocalFileHandler.InternalStreamingAssets, FileName);
    private readonly CurrentValue<ServerEnvironment?> _config = new(null);
    private readonly CurrentValue<bool> _failed = new(false);

    /// <summary>Nothing until the files are read, then one environment for the rest of the run.</summary>
    public Observable<ServerEnvironment?> ObserveConfig => _config;
    public ServerEnvironment? ConfigValue => _config.Value;

    /// <summary>True if no environment could be read. Calling Initialize again retries.</summary>
    public Observable<bool> ObserveFailed => _failed;
    public bool HasFailed => _failed.Value;

    /// <summary>The list of environments that came with the game, once it is read.</summary>
    public ServerEnvironmentConfig? StaticConfig { get; private set; }

    public void Initialize() => ReadAndChoose().Detach();

    /// <summary>Chooses the environment for the next start of the game.</summary>
    public void ChangeEnvironment(string id)
    {
        if (StaticConfig?.Environments?.ContainsKey(id) == true) Remember(id);
    }

    public void Dispose() => _config.Dispose();

    private async Task ReadAndChoose()
    {
        _failed.Value = false;
        var choice = await localFileHandler.Load<InternalServerEnvConfig>(_configPath).FirstAsync();
        var shipped = await GameLoop.Current.Work(ReadShipped);
        if (shipped == null)
        {
            _failed.Value = true;
            return;
        }
        StaticConfig = shipped;
        var (id, environment) = Choose(shipped, choice?.CurrentEnv);
        _config.Value = environment;
        if (choice == null) Remember(id);
    }

    /// <summary>Null, and a line in the log, when no environment can be read.</summary>
    private ServerEnvironmentConfig? ReadShipped()
    {
        try
        {
            var shipped = localFileHandler.LoadShipped<ServerEnvironmentConfig>(_staticConfigPath);
            if (shipped?.Environments?.Values.Any(environment => environment != null) == true) return shipped;
            Log.Error($"Error loading config '{_staticConfigPath}', it names no environment.");
        }
        catch (Exception exception)
        {
            Log.Error($"Error loading config '{_staticConfigPath}', {exception.Message}");
        }
        return null;
    }

    /// <summary>The device's choice, else the default, else the first there is.</summary>
    private static (string Id, ServerEnvironment Environment) Choose(ServerEnvironmentConfig shipped, string? chosen)
    {
        foreach (string? id in (string?[])[chosen, shipped.Default])
            if (id != null && shipped.Environments!.GetValueOrDefault(id) is { } environment) return (id, environment);
        var first = shipped.Environments!.First(entry => entry.Value != null);
        Log.Error($"The default environment '{shipped.Default}' does not exist, '{first.Key}' is used.");
        return (first.Key, first.Value);
    }

    private void Remember(string id) => localFileHandler.Save(new InternalServerEnvConfig { CurrentEnv = id }, _configPath);

    /// <summary>The choice of this device.</summary>
    private sealed class InternalServerEnvConfig
    {
        [JsonPropertyName("current")] public string? CurrentEnv;
    }
}
