using System.Text.Json.Serialization;

namespace Talvik.Backend;

/// <summary>The environments that the game can talk to.</summary>
public sealed class ServerEnvironmentConfig
{
    /// <summary>The environments by their ids.</summary>
    public Dictionary<string, ServerEnvironment>? Environments;

    /// <summary>Id of the environment that is used until the device chooses another.</summary>
    public string? Default;
}

public sealed class ServerEnvironment
{
    public string? Name;
    [JsonPropertyName("id")] public string? ID;
    [JsonPropertyName("playfab")] public BackendConfig? BackendConfig;
    [JsonPropertyName("contentBuckets")] public ContentBucketsConfig? ContentBucketsConfig;
}

public sealed class BackendConfig
{
    public string? TitleId;

    /// <summary>Where the service listens. Without an address the backend inside the game answers.</summary>
    public string? Address;
}

/// <summary>Where downloads come from, for each platform.</summary>
public sealed class ContentBucketsConfig
{
    public string? Android;
    [JsonPropertyName("ios")] public string? IOS;
    public string? Windows;
}
