using System.Globalization;

namespace Talvik.Files;

/// <summary>Small things that this device remembers by name, apart from the save. A change is on the disk soon after the call.</summary>
public sealed class PlayerSettings(LocalFileHandler localFileHandler)
{
    private readonly string _fileName = Path.Combine(LocalFileHandler.InternalStorage, "settings.json");
    private Dictionary<string, string?>? _values;

    /// <summary>Read when first needed, which is before the first frame.</summary>
    private Dictionary<string, string?> Values => _values ??= localFileHandler.LoadNow<Dictionary<string, string?>>(_fileName) ?? [];

    public string GetString(string key, string fallback = "") => Values.GetValueOrDefault(key) ?? fallback;

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : fallback;

    public void SetString(string key, string value)
    {
        if (Values.GetValueOrDefault(key) == value) return;
        Values[key] = value;
        localFileHandler.Save(new Dictionary<string, string?>(Values), _fileName);
    }

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
}
