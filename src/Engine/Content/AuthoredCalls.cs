namespace Engine.Content;

/// <summary>What the author lets happen at some moment, in order.</summary>
public sealed class AuthoredCalls : IWrittenAs<AuthoredCalls, AuthoredCall[]>
{
    [Authored] private AuthoredCall[] _calls = [];

    public static AuthoredCalls FromWritten(AuthoredCall[] written) => new() { _calls = written };

    /// <summary>One that fails is reported, and the others follow.</summary>
    public void Invoke()
    {
        foreach (var call in _calls) call.Invoke();
    }
}
