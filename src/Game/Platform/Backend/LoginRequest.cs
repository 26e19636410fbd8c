using System.Text.Json.Serialization;

namespace Talvik.Backend;

/// <param name="CreateAccount">Makes an account for a device that has none.</param>
public sealed record LoginRequest(
    [property: JsonPropertyName("TitleId")] string TitleId,
    [property: JsonPropertyName("AndroidDeviceId")] string DeviceId,
    [property: JsonPropertyName("CreateAccount")] bool CreateAccount);

/// <param name="SessionTicket">Proves to the service who asks.</param>
/// <param name="NewlyCreated">The account was made by this login.</param>
public sealed record LoginResult(
    [property: JsonPropertyName("SessionTicket")] string SessionTicket,
    [property: JsonPropertyName("NewlyCreated")] bool NewlyCreated);
