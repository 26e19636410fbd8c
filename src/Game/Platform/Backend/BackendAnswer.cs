namespace Talvik.Backend;

/// <summary>Either what was asked for or why there is none.</summary>
public sealed record BackendAnswer<T>(T? Result, BackendError? Error) where T : class
{
    public static implicit operator BackendAnswer<T>(T result) => new(result, null);
    public static implicit operator BackendAnswer<T>(BackendError error) => new(null, error);
}

/// <param name="HttpCode">0 when the service could not be reached.</param>
/// <param name="Error">The service's name for the problem.</param>
public sealed record BackendError(int HttpCode, string HttpStatus, string Error, string Message)
{
    public override string ToString() => $"{HttpCode} {HttpStatus} : {Error} {Message}";
}
