using Engine.Streams;
using R3;
using Talvik.Backend;

namespace Talvik.Login;

/// <summary>Somebody is always logged in. For trying out what needs a login, without any backend.</summary>
public sealed class DummyLoginProvider : ILoginProvider, IDisposable
{
    public bool LoggedIn => true;
    public Observable<bool> ObserveLoggedIn => new CurrentValue<bool>(true);
    public string AuthToken => "";
    public bool NewUser => false;

    public void Login(ServerEnvironment serverEnvironment, Action? onError)
    {
    }

    public void Dispose()
    {
    }
}
