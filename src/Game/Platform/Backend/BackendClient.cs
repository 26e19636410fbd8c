/*
 * Holds the backend in use and the ticket from its login. Login disposes of the previous backend,
 * chooses a new one from the config and keeps the ticket, which GetTitleData then passes along.
 * Log in first: otherwise GetTitleData answers with a NotLoggedIn error.
 */
using Engine.Loop;
using Talvik.Files;

namespace Talvik.Backend;

/// <summary>The game's client of its backend. Answers come in a later frame, never inside the call.</summary>
public sealed class BackendClient(PlayerSettings playerSettings)
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    private IBackend? _backend;
    private string? _sessionTicket;

    public bool IsLoggedIn => _sessionTicket != null;

    public async Task<BackendAnswer<LoginResult>> Login(BackendConfig config, string deviceId)
    {
        // LocalBackend.Login returns a finished task, so without this wait its answer would come
        // inside the call.
        await Wait.NextFrame();
        (_backend as IDisposable)?.Dispose();
        _backend = Choose(config);
        if (_backend == null) return new BackendError(0, "", "InvalidAddress", $"'{config.Address}' is no https address.");
        var answer = await _backend.Login(new LoginRequest(config.TitleId ?? "", deviceId, CreateAccount: true));
        // A failed login has no Result, which sets the ticket to null and makes IsLoggedIn false.
        _sessionTicket = answer.Result?.SessionTicket;
        return answer;
    }

    public async Task<BackendAnswer<Dictionary<string, string>>> GetTitleData()
    {
        await Wait.NextFrame();
        // A refused address leaves no backend, so a ticket alone is not enough.
        return _backend != null && _sessionTicket != null
            ? await _backend.GetTitleData(_sessionTicket)
            : new BackendError(0, "", "NotLoggedIn", "Nobody is logged in.");
    }

    /// <summary>Null for an address over which the player's ticket could be read by others.</summary>
    private IBackend? Choose(BackendConfig config)
    {
        if (string.IsNullOrEmpty(config.Address))
            return new LocalBackend(playerSettings, Path.Combine(LocalFileHandler.InternalStreamingAssets, "title-data"));
        // Plain http passes only for this machine, such as localhost. Other http addresses give
        // null, which Login reports as InvalidAddress.
        bool isSafe = Uri.TryCreate(config.Address, UriKind.Absolute, out var address)
            && (address.Scheme == Uri.UriSchemeHttps || address is { Scheme: "http", IsLoopback: true });
        return isSafe ? new HttpBackend(address!, Patience) : null;
    }
}
