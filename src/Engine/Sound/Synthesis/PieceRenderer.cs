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

    private Waveform Mix(string name, Piece piece, int length)
    {
        var score = piece.Score;
        var sound = new Waveform(length);
        using Waveform sent = new(length), own = new(length);
        foreach (var (partName, part) in piece.Parts)
        {
            if (score.Notes[partName].Count == 0) continue;
            own.Clear();
            bool drum = instruments[part.Play].Drum;
            var notes = drum ? [.. score.Notes[partName].DistinctBy(static note => note.Start)] : score.Notes[partName]; // it has no chords
            Play(Plan(piece, part, notes, new Dice(Dice.Seed(name + partName, 0)), drum), part, own);
            part.Chorus?.Run(own);
            if (part.Echo is { } echo) (echo with { Seconds = (float)(echo.Seconds * piece.SecondsPerSixteenth) }).Run(own);
            PartReady?.Invoke(partName, own);
            sound.Add(own, 1);
            sent.Add(own, Decibels.ToGain(part.Room));
        }
        Reverb.Run(sent, sound, piece.Room);
        return sound;
    }

    private static List<Entry> Plan(Piece piece, ScorePart part, List<PlayedNote> notes, Dice dice, bool drum)
    {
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

    private void Play(List<Entry> entries, ScorePart part, Waveform own)
    {
        float gain = Decibels.ToGain(part.Level);
        foreach (var batch in entries.GroupBy(static entry => entry.Note).Chunk(NotesAtOnce))
        {
            var sounds = new List<Stroke>[batch.Length];
            Parallel.For(0, batch.Length, Workers, i => sounds[i] = Render(batch[i].Key));
            foreach (var (played, strokes) in batch.Zip(sounds))
            {
                foreach (var entry in played)
                    foreach (var stroke in strokes)
                        own.Add(stroke.Sound.Samples, entry.Start + (int)(stroke.At * Waveform.Rate), gain * entry.Gain, part.Pan + stroke.Pan);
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
