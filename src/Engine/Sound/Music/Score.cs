/*
 * Builds the whole piece in its constructor, walking through the form section by section. Complete
 * fills a section's gaps from the one it is like; Write then reads its chords, lays them for each
 * part and has a NoteReader turn the part's text into notes. Length is the running end of what is
 * written and shifts each new section's notes into place. Chord layouts carry over from section to
 * section, so the order of the form affects them. Mistakes are gathered on the way and thrown
 * together at the end.
 */
using Engine.Sound.Recipes;

namespace Engine.Sound.Music;

/// <summary>A piece written out: all notes of each part, in the order of the piece's form.</summary>
public sealed class Score
{
    private readonly Piece _piece;
    /// <summary>
    /// A set, so that a section which the form repeats reports the same mistake once.
    /// </summary>
    private readonly HashSet<string> _faults = [];
    /// <summary>How each part's chord lay last: the next one lies near it.</summary>
    private readonly Dictionary<string, int[]> _voicings = [];

    public Dictionary<string, List<PlayedNote>> Notes { get; } = [];
    /// <summary>Sixteenths.</summary>
    public double Length { get; private set; }
    /// <summary>Where the last section begins, which is the last chord.</summary>
    public double Ending { get; private set; }

    /// <exception cref="FormatException">Names every mistake in the piece.</exception>
    public Score(Piece piece)
    {
        _piece = piece;
        // A part that never plays still has its empty list.
        foreach (string part in piece.Parts.Keys) Notes[part] = [];
        foreach (string name in piece.Form.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            try
            {
                Write(name, Complete(name));
            }
            catch (FormatException error)
            {
                _faults.Add($"Section {name}: {error.Message}");
            }
        }
        // Comes before the check of the length, which is also 0 when every section failed.
        if (_faults.Count > 0) throw new FormatException(string.Join(Environment.NewLine, _faults));
        if (Length == 0) throw new FormatException("The form names no section.");
    }

    /// <summary>A section's own fields over those of the section that it is like.</summary>
    private Section Complete(string name, int depth = 0)
    {
        if (!_piece.Sections.TryGetValue(name, out var section)) throw new FormatException($"There is no section '{name}'.");
        // A chain without a circle visits each section at most once and stays below this depth, so
        // going past it proves a circle.
        if (depth > _piece.Sections.Count) throw new FormatException($"'{name}' is like itself.");
        foreach (string part in section.Texts.Keys)
            if (!_piece.Parts.ContainsKey(part)) throw new FormatException($"There is no part '{part}'.");
        if (section.Like == null) return section;
        var model = Complete(section.Like, depth + 1);
        // A copy, because the model may be the piece's own section, which must stay unchanged.
        var texts = new Dictionary<string, string>(model.Texts);
        // An empty text replaces the model's as well, and Write then leaves the part silent.
        foreach (var (part, text) in section.Texts) texts[part] = text;
        // Chords and levels are taken over whole: a section with a level of its own inherits no
        // entry of the model's.
        return new Section { Chords = section.Chords ?? model.Chords, Level = section.Level ?? model.Level, Texts = texts };
    }

    private void Write(string name, Section section)
    {
        double bar = _piece.Beats * 4;
        var chords = ReadChords(section.Chords ?? throw new FormatException("It has no chords."), bar);
        double length = chords[^1].End;
        foreach (var (partName, part) in _piece.Parts)
        {
            if (!section.Texts.TryGetValue(partName, out string? text) || text.Length == 0) continue;
            try
            {
                // The voices are laid before the text is read, whatever its notation, so a part's
                // layout moves on through each section in which it has text.
                var laid = Lay(chords, partName, Pitch.Read(part.Around));
                foreach (var note in new NoteReader(chords, bar, Pitch.Read(part.Around), laid).Read(text))
                {
                    float strength = note.Strength * Level(section, partName, note.Start / length);
                    // Length is still the start of this section here; it grows only after the last
                    // part.
                    Notes[partName].Add(note with { Start = note.Start + Length, Strength = strength });
                }
            }
            catch (FormatException error)
            {
                // Caught for each part, so that the other parts are still checked.
                _faults.Add($"Section {name}, part {partName}: {error.Message}");
            }
        }
        (Ending, Length) = (Length, Length + length);
    }

    private static List<ChordSpan> ReadChords(string text, double bar)
    {
        var spans = new List<ChordSpan>();
        string[] bars = text.Split('|');
        for (int i = 0; i < bars.Length; i++)
        {
            string[] symbols = bars[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (symbols.Length == 0) throw new FormatException($"Bar {i + 1} has no chord.");
            // The chords of a bar share it evenly: three in 16 sixteenths start at 0, 5.33 and
            // 10.67.
            for (int k = 0; k < symbols.Length; k++)
                spans.Add(new ChordSpan(i * bar + k * bar / symbols.Length, bar / symbols.Length, Chord.Read(symbols[k])));
        }
        return spans;
    }

    private Dictionary<ChordSpan, int[]> Lay(List<ChordSpan> chords, string part, int around)
    {
        var laid = new Dictionary<ChordSpan, int[]>();
        // Each layout becomes the one before for the next chord. A part's first chord finds none
        // and is laid by its centre alone. The start in each span keeps repeated chords apart as
        // keys.
        foreach (var span in chords) laid[span] = _voicings[part] = span.Chord.Lay(_voicings.GetValueOrDefault(part), around);
        return laid;
    }

    /// <summary>
    /// Adds the decibels for all parts and for this one, each on a straight line through the
    /// section: from -6 to 0 gives -3 at place 0.5. A missing entry adds nothing.
    /// </summary>
    private static float Level(Section section, string part, double place)
    {
        double decibels = 0;
        foreach (string key in (string[])["all", part])
            if (section.Level != null && section.Level.TryGetValue(key, out var level))
                decibels += level.From + ((double)level.To - level.From) * place;
        return Decibels.ToStrength((float)decibels);
    }
}
