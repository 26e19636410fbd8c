namespace Talvik.Common.Text;

public static class UniqueStringGeneration
{
    /// <summary>The prefix itself if it is free, else with the first free number behind it.</summary>
    public static string GenerateWithNumericSuffix(string prefix, Func<string, bool> alreadyExists)
    {
        string candidate = prefix;
        for (int n = 1; alreadyExists(candidate); n++) candidate = $"{prefix}{n}";
        return candidate;
    }
}
