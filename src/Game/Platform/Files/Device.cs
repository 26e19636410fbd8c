using System.Runtime.InteropServices;

namespace Talvik.Files;

/// <summary>The machine that the game runs on.</summary>
public sealed class Device(PlayerSettings playerSettings)
{
    private const string IdKey = "Talvik.Device.Id";

    /// <summary>Made at the first start and kept: the player's account hangs on it.</summary>
    public string Id { get; } = KeptId(playerSettings);

    /// <summary>Its system and kind of processor, such as "Windows 11 X64".</summary>
    public string Model { get; } = $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}";

    private static string KeptId(PlayerSettings settings)
    {
        string id = settings.GetString(IdKey);
        if (id.Length == 0) settings.SetString(IdKey, id = Guid.NewGuid().ToString("N"));
        return id;
    }
}
