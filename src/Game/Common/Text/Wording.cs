using Engine.Loop;

namespace Talvik.Common.Text;

/// <summary>Keeps remarks fresh that a player reads in every run: each line of such a text stands for the whole.</summary>
public static class Wording
{
    public static string AnyLineOf(string text)
    {
        string[] lines = text.Split('\n');
        return lines.Length == 1 ? text : lines[GameRandom.Below(lines.Length)];
    }
}
