namespace Talvik.Counters;

/// <summary>Keeps remarks fresh that a player reads in every run: each line of such a text stands for the whole.</summary>
public static class Remarks
{
    /// <summary>The lines take turns, and go on where they stopped on another day.</summary>
    public static string NextLine(this ValueTrackerService counters, string text)
    {
        string[] lines = text.Split('\n');
        if (lines.Length == 1) return text;
        string key = $"read{lines[0]}";
        uint turn = (uint)counters.GetValue(key);
        counters.UpdateValue(key, 1, updateSave: false); // the next save keeps it; one for each call in a fight would be too many
        return lines[turn % lines.Length];
    }
}
