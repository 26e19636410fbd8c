using System.Text;

namespace Talvik.Reports;

/// <summary>Names as reports write them: Fire Mage is fire_mage, HPBar is hp_bar.</summary>
internal static class SnakeCase
{
    public static string Of(string name)
    {
        var result = new StringBuilder();
        bool newWord = false;
        for (int i = 0; i < name.Length; i++)
        {
            char letter = name[i];
            if (letter == ' ')
            {
                newWord = result.Length > 0 && result[^1] != '_';
                continue;
            }
            if (letter != '_' && (newWord || char.IsUpper(letter) && StartsWord(name, i))) result.Append('_');
            result.Append(char.ToLowerInvariant(letter));
            newWord = false;
        }
        return result.ToString();
    }

    /// <summary>A capital after a small letter does, and the last one of several before a small letter.</summary>
    private static bool StartsWord(string name, int at)
    {
        if (at == 0 || name[at - 1] is '_' or ' ') return false;
        return !char.IsUpper(name[at - 1]) || at + 1 < name.Length && !char.IsUpper(name[at + 1]) && name[at + 1] != '_';
    }
}
