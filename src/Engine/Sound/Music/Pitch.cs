namespace Engine.Sound.Music;

/// <summary>Notes as numbers of semitones; 69 is A4, 440 hertz.</summary>
public static class Pitch
{
    public static double Frequency(double note) => 440 * Math.Pow(2, (note - 69) / 12);

    /// <summary>Reads "C4", "F#3" or "Bb5".</summary>
    public static int Read(string text)
    {
        int place = 0;
        int tone = ReadTone(text, ref place);
        return int.TryParse(text.AsSpan(place), out int octave)
            ? tone + 12 * (octave + 1)
            : throw new FormatException($"'{text}' is no note.");
    }

    /// <summary>Reads a letter with its sharps and flats, and moves past it.</summary>
    public static int ReadTone(string text, ref int place)
    {
        int letter = place < text.Length ? "C D EF G A B".IndexOf(text[place]) : -1;
        if (letter < 0 || text[place] == ' ') throw new FormatException($"'{text}' does not begin with a note.");
        for (place++; place < text.Length && text[place] is '#' or 'b'; place++) letter += text[place] == '#' ? 1 : -1;
        return letter;
    }
}
