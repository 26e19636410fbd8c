using R3;
using Talvik.Backend;

namespace Talvik.Login;

/// <summary>Tells the backend who plays, without asking the player.</summary>
public interface ILoginProvider
{
    bool LoggedIn { get; }
    Observable<bool> ObserveLoggedIn { get; }

    /// <summary>The token of the last successful login.</summary>
    string? AuthToken { get; }

    /// <summary>Whether the last successful login made the account.</summary>
    bool NewUser { get; }

    /// <summary>Returns at once. Either the player is logged in some time later, or the action is called.</summary>
    void Login(ServerEnvironment serverEnvironment, Action? onError);
}
