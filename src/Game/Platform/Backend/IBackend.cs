namespace Talvik.Backend;

/// <summary>The service that holds accounts and remote configuration. Failures are returned as answers, not thrown.</summary>
public interface IBackend
{
    Task<BackendAnswer<LoginResult>> Login(LoginRequest request);

    /// <summary>All title data: texts by key.</summary>
    Task<BackendAnswer<Dictionary<string, string>>> GetTitleData(string sessionTicket);
}
