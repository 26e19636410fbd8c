/*
 * Logs in by sending the device's id to the backend. Login only starts the request and returns,
 * while LogIn awaits the answer and publishes it. A success stores the ticket and the new-account
 * flag and then raises LoggedIn; a failure calls onError and writes to the log.
 */
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Backend;
using Talvik.Files;

namespace Talvik.Login;

/// <summary>Logs in with the id of the device. The account is made at the first login.</summary>
public sealed class AndroidLoginProvider(BackendClient backendClient, Device device) : ILoginProvider
{
    private readonly CurrentValue<bool> _loggedIn = new(false);

    public bool LoggedIn => _loggedIn.Value;
    public Observable<bool> ObserveLoggedIn => _loggedIn;
    public string? AuthToken { get; private set; }
    public bool NewUser { get; private set; }

    public void Login(ServerEnvironment serverEnvironment, Action? onError) => LogIn(serverEnvironment, onError).Detach();

    private async Task LogIn(ServerEnvironment serverEnvironment, Action? onError)
    {
        var answer = await backendClient.Login(serverEnvironment.BackendConfig ?? new BackendConfig(), device.Id);
        if (answer.Result is { } result)
        {
            (AuthToken, NewUser) = (result.SessionTicket, result.NewlyCreated); // known before anybody hears of the login
            _loggedIn.Value = true;
            return;
        }
        // The state is left as it was, so after an earlier success LoggedIn stays true and the
        // earlier token remains.
        onError?.Invoke();
        Log.Error($"{nameof(AndroidLoginProvider)} Error: {answer.Error}");
    }
}
