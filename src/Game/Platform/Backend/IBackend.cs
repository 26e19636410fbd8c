namespace Talvik.Backend;

/// <summary>The service that knows the players and holds what can be changed without a new version. Whatever goes wrong is an answer too.</summary>
public interface IBackend
{
    Task<BackendAnswer<LoginResult>> Login(LoginRequest request);

    /// <summary>All title data: texts by key.</summary>
    Task<BackendAnswer<Dictionary<string, string>>> GetTitleData(string sessionTicket);
}
