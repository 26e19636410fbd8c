using System.Globalization;

namespace Talvik.Files;

/// <summary>Small things that this device remembers by name, apart from the save. A change is on the disk soon after the call.</summary>
public sealed class PlayerSettings(LocalFileHandler localFileHandler)
{
    private readonly Dictionary<string, string> _values = localFileHandler.LoadNow<Dictionary<string, string>>(FileName) ?? [];

    private static string FileName => Path.Combine(LocalFileHandler.InternalStorage, "settings.json");

    public string GetString(string key, string fallback = "") => _values.GetValueOrDefault(key) ?? fallback;

    public int GetInt(string key, int fallback = 0) => int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : fallback;

    public void SetString(string key, string value)
    {
        if (_values.GetValueOrDefault(key) == value) return;
        _values[key] = value;
        localFileHandler.Save(new Dictionary<string, string>(_values), FileName);
    }

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
}
