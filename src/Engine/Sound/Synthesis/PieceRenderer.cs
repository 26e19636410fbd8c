using Engine.Sound.Music;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Synthesis;

/// <summary>Renders a piece of music. Equal notes are rendered three times, in steps of strength, and take turns.</summary>
public sealed class PieceRenderer(IReadOnlyDictionary<string, Instrument> instruments)
{
    private const int Turns = 3;
    private const float Strengths = 4;
    private const double HeldStep = 0.02;
    private const float LongestRing = 2.5f;

    /// <summary>Rendered notes that are held in memory together: all of a part can take hundreds of megabytes.</summary>
    private const int NotesAtOnce = 4;

    /// <summary>A quarter of the cores: the others belong to the game that already runs, and each note takes memory.</summary>
    private static readonly ParallelOptions Workers = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 4) };

    public Action<string, Waveform>? PartReady { get; set; }

    /// <summary>All that makes two notes sound alike.</summary>
    private readonly record struct Note(string Instrument, int Pitch, int Held, int Strength, int Turn);

    private readonly record struct Entry(Note Note, int Start, float Gain);

    public Waveform Render(string name, Piece piece)
    {
        var sound = Mix(name, piece, (int)(LongestOf(piece) * Waveform.Rate));
        Mastering.RemoveRumble(sound, 28);
        Mastering.MakeRoomForEffects(sound);
        FadeEnd(sound);
        Mastering.Finish(sound, piece.Loudness, loops: false);
        return sound;
    }

    /// <summary>Seconds that a piece lasts at most, known without rendering it: its last chord rings on after the last bar.</summary>
    public static float LongestOf(Piece piece) => (float)(piece.Length * piece.SecondsPerSixteenth) + piece.Room + LongestRing;

    /// <summary>Never holds more than two sounds of the full length, since each takes some 40 MB.</summary>
    private Waveform Mix(string name, Piece piece, int length)
    {
        var sound = new Waveform(length);
        var parts = piece.Parts.Where(part => piece.Score.Notes[part.Key].Count > 0).ToLookup(part => IsMixedAlone(part.Value));
        using (var sent = new Waveform(length))
        {
            foreach (var (partName, part) in parts[false])
                Play(name, piece, partName, [(sound, 1), (sent, Decibels.ToGain(part.Room))]);
            Reverb.Run(sent, sound, piece.Room);
        }
        foreach (var (partName, part) in parts[true])
        {
            using var own = new Waveform(length);
            Play(name, piece, partName, [(own, 1)]);
            part.Chorus?.Run(own);
            if (part.Echo is { } echo) (echo with { Seconds = (float)(echo.Seconds * piece.SecondsPerSixteenth) }).Run(own);
            PartReady?.Invoke(partName, own);
            sound.Add(own, 1);
            Reverb.Run(own, sound, piece.Room, Decibels.ToGain(part.Room));
        }
        return sound;
    }

    /// <summary>
    /// The few parts with an effect of their own, and all while somebody listens to each. They also go into the room one by one, which
    /// takes time.
    /// </summary>
    private bool IsMixedAlone(ScorePart part) => part.Chorus != null || part.Echo != null || PartReady != null;

    private List<Entry> Plan(string name, Piece piece, string partName)
    {
        var (part, notes, dice) = (piece.Parts[partName], piece.Score.Notes[partName], new Dice(Dice.Seed(name + partName, 0)));
        bool drum = instruments[part.Play].Drum;
        if (drum) notes = [.. notes.DistinctBy(static note => note.Start)]; // it has no chords
        var entries = new List<Entry>();
        float[] swells = Expression.Swells(piece, notes, drum);
        float lean = 0;
        int turn = 0;
        for (int i = 0; i < notes.Count; i++)
        {
            var note = notes[i];
            double start = SecondOf(piece, note.Start), end = SecondOf(piece, note.Start + note.Length);
            lean = 0.7f * lean + 0.7f * dice.Both(); // who comes late stays late for some notes
            double late = Expression.Breath(note.Start) + part.Loose.Seconds * (1 + 1.4 * lean);
            if (part.Strum > 0) late += part.Strum * PlaceInStrum(notes, i);
            float strength = Math.Clamp(note.Strength * Decibels.ToStrength(swells[i]) * (1 + dice.Both() * part.Loose.Strength), 0.02f, 2);
            int held = (int)Math.Round((end - start) / HeldStep), step = (int)MathF.Ceiling(strength * Strengths);
            float gain = MathF.Pow(strength * Strengths / step, 1.5f);
            var kind = new Note(part.Play, note.Pitch, held, step, turn++ % Turns);
            entries.Add(new Entry(kind, (int)(Math.Max(0, start + late) * Waveform.Rate), gain));
        }
        return entries;
    }

    /// <summary>How many notes of the same chord the hand passes first: upwards on the beat, downwards between beats.</summary>
    private static int PlaceInStrum(List<PlayedNote> notes, int index)
    {
        int first = index, last = index;
        while (first > 0 && notes[first - 1].Start == notes[index].Start) first--;
        while (last + 1 < notes.Count && notes[last + 1].Start == notes[index].Start) last++;
        return notes[index].Start % 4 < 1 ? index - first : last - index;
    }

    private static double SecondOf(Piece piece, double at) =>
        Swing(piece, at) * piece.SecondsPerSixteenth + Expression.Linger(piece.Score, at);

    /// <summary>The first half of each pair grows by the swing, the second shrinks.</summary>
    private static double Swing(Piece piece, double at)
    {
        double half = piece.SwingSixteenths ? 1 : 2, pair = Math.Floor(at / (2 * half)) * 2 * half, rest = at - pair;
        return pair + (rest <= half ? rest * (1 + piece.Swing) : half * (1 + piece.Swing) + (rest - half) * (1 - piece.Swing));
    }

    /// <summary>Adds a part to one sound or more, to each with its share.</summary>
    private void Play(string name, Piece piece, string partName, (Waveform Sound, float Share)[] into)
    {
        var part = piece.Parts[partName];
        float gain = Decibels.ToGain(part.Level);
        foreach (var batch in Plan(name, piece, partName).GroupBy(static entry => entry.Note).Chunk(NotesAtOnce))
        {
            var sounds = new List<Stroke>[batch.Length];
            Parallel.For(0, batch.Length, Workers, i => sounds[i] = Render(batch[i].Key));
            foreach (var (played, strokes) in batch.Zip(sounds))
            {
                foreach (var entry in played)
                    foreach (var stroke in strokes)
                        foreach (var (sound, share) in into)
                            sound.Add(stroke.Sound.Samples, entry.Start + (int)(stroke.At * Waveform.Rate), gain * entry.Gain * share,
                                part.Pan + stroke.Pan);
                foreach (var stroke in strokes) stroke.Sound.Dispose();
            }
        }
    }

    private List<Stroke> Render(Note note)
    {
        var instrument = instruments[note.Instrument];
        var dice = new Dice(Dice.Seed(note.Instrument, note.Pitch * 7 + note.Turn));
        double hertz = Pitch.Frequency(instrument.Drum ? 60 : note.Pitch);
        return NoteRenderer.Render(instrument, hertz, note.Held * HeldStep, note.Strength / Strengths, dice);
    }

    private static void FadeEnd(Waveform sound)
    {
        sound.CutSilence(0.0005f, shortest: Waveform.Rate);
        sound.FadeOut(Waveform.Rate / 4);
    }
}
