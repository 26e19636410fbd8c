/*
 * Turns a sound recipe and a take number into a finished waveform. Layers become strokes, short
 * sounds with a start and a pan, which are mixed into one waveform; this passes through the
 * effects, is closed into a loop or trimmed, and is brought to its loudness last. One Dice, seeded
 * by name and take, runs through the whole rendering, so adding, removing or reordering a draw
 * changes what follows. LongestOf works out the length from the recipe alone, without drawing.
 */
using Engine.Sound.Music;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Synthesis;

/// <summary>Renders a take of a sound effect.</summary>
public sealed class EffectRenderer(IReadOnlyDictionary<string, Instrument> instruments)
{
    /// <summary>Seconds over which the end of an endless sound fades into its beginning.</summary>
    private const float LoopBlend = 2.5f;
    private const double MiddleC = 261.63;

    /// <summary>How much strength and length the softest take lacks.</summary>
    private const float StrengthLost = 0.65f, LengthLost = 0.4f;

    public Waveform Render(string name, SoundRecipe recipe, int take)
    {
        var dice = new Dice(Dice.Seed(name, take));
        var sound = recipe.Loop > 0 ? RenderEndless(recipe, dice) : RenderOnce(recipe, recipe.SoftnessOf(take), dice);
        recipe.Chorus?.Run(sound);
        recipe.Echo?.Run(sound);
        if (recipe.Room is { } room) Reverb.Run(sound, sound, room.Seconds, room.Share);
        Mastering.RemoveRumble(sound, 30);
        if (recipe.IsPlaced) sound.MakeMono();
        // Comes after echo and room, so that their tails are blended into the beginning too, and
        // before Finish, whose limiter treats the sound as a ring.
        if (recipe.Loop > 0) Close(sound, (int)(recipe.Loop * Waveform.Rate));
        else Trim(sound);
        Mastering.Finish(sound, recipe.LoudnessOf(take), recipe.Loop > 0);
        return sound;
    }

    /// <summary>Seconds that a sound lasts at most, known without rendering it.</summary>
    public float LongestOf(SoundRecipe recipe)
    {
        if (recipe.Loop > 0) return recipe.Loop;
        double end = 0;
        foreach (var layer in recipe.Layers)
        {
            double length = layer.Length(layer.Hold);
            // Steps overlap, so only the start of the last one counts: with four steps of 0.2
            // seconds it begins at 0.6, and the instrument's longest layer is added to that.
            if (layer.Play != null)
                length = (layer.Notes.Steps.Count - 1) * layer.Step
                    + instruments[layer.Play].Layers.Max(part => part.At + part.Length(layer.Hold));
            end = Math.Max(end, layer.At + recipe.Vary.Seconds + (layer.Repeat?.Span ?? 0) + length);
        }
        return (float)end + Tail(recipe);
    }

    /// <summary>Seconds for the room and the echo to die away.</summary>
    private static float Tail(SoundRecipe recipe) => (recipe.Room?.Seconds ?? 0) + (recipe.Echo?.Seconds * 6 ?? 0) + 0.01f;

    private Waveform RenderOnce(SoundRecipe recipe, float softness, Dice dice)
    {
        var strokes = new List<Stroke>();
        foreach (var layer in recipe.Layers) Play(layer, recipe.Vary, softness, dice, strokes);
        // Needs at least one stroke, since Max throws on an empty list. The tail added below gives
        // echo and room space to ring out.
        float end = strokes.Max(static stroke => stroke.At + stroke.Sound.Length / (float)Waveform.Rate);
        var sound = new Waveform((int)((end + Tail(recipe)) * Waveform.Rate));
        Mix(strokes, sound);
        return sound;
    }

    /// <summary>Each layer is as long as the sound itself. Held together, those of one ambience would take a hundred megabytes.</summary>
    private Waveform RenderEndless(SoundRecipe recipe, Dice dice)
    {
        // A loop of 20 seconds is rendered as 22.5; Close folds the surplus over the beginning.
        var sound = new Waveform((int)((recipe.Loop + LoopBlend) * Waveform.Rate));
        foreach (var layer in recipe.Layers)
        {
            var strokes = new List<Stroke>();
            Play(layer, recipe.Vary, softness: 0, dice, strokes);
            Mix(strokes, sound);
        }
        return sound;
    }

    private static void Mix(List<Stroke> strokes, Waveform sound)
    {
        foreach (var stroke in strokes)
        {
            sound.Add(stroke.Sound.Samples, (int)(stroke.At * Waveform.Rate), 1, stroke.Pan);
            // The strokes' buffers end here, so a list can be mixed only once.
            stroke.Sound.Dispose();
        }
    }

    private void Play(SoundLayer layer, Variation vary, float softness, Dice dice, List<Stroke> strokes)
    {
        var repeat = layer.Repeat ?? Repeat.Once;
        // Drawn once, so all repeats of a layer share this shift and level, while Loose and Wide
        // are drawn anew for each.
        float shift = dice.Both() * vary.Semitones, level = dice.Both() * vary.Decibels;
        float at = layer.At + dice.Unit() * vary.Seconds, pause = repeat.Every, length = 1 - LengthLost * softness;
        for (int i = 0; i < repeat.Times; i++)
        {
            // Either scattered at random within Over, or in a row whose pauses change by Pace:
            // with Every 0.2 and Pace 0.5 the starts lie 0, 0.2, 0.3 and 0.35 seconds after the
            // first.
            float start = repeat.Over > 0 ? layer.At + dice.Unit() * repeat.Over : at;
            var one = layer with
            {
                Shift = layer.Shift + shift + repeat.Shift * i + dice.Both() * repeat.Loose,
                Level = layer.Level + level + repeat.Level * i,
                Pan = layer.Pan + dice.Both() * repeat.Wide,
                Ring = layer.Ring * length,
                Env = layer.Env?.Shortened(length),
            };
            if (layer.Play == null)
            {
                float held = one.Env is { FollowsNote: true } ? layer.Hold : 0;
                NoteRenderer.Strike(one, MiddleC, held, 1 - StrengthLost * softness, start, dice, strokes);
            }
            else PlayTune(one, instruments[layer.Play], start, dice, strokes);
            at += pause;
            pause *= repeat.Pace;
        }
    }

    private static void PlayTune(SoundLayer layer, Instrument instrument, float start, Dice dice, List<Stroke> strokes)
    {
        float gain = Decibels.ToGain(layer.Level);
        for (int i = 0; i < layer.Notes.Steps.Count; i++)
        {
            foreach (int note in layer.Notes.Steps[i])
            {
                double hertz = Pitch.Frequency(note + layer.Shift);
                foreach (var stroke in NoteRenderer.Render(instrument, hertz, layer.Hold, 0.9f + 0.1f * dice.Unit(), dice))
                {
                    // The instrument is rendered without the layer's level, so that is applied
                    // here, in the buffer which the new stroke then carries on to Mix.
                    foreach (ref float sample in stroke.Sound.Samples) sample *= gain;
                    strokes.Add(new Stroke(stroke.Sound, stroke.At + start + i * layer.Step, stroke.Pan + layer.Pan));
                }
            }
        }
    }

    /// <summary>Cuts silence from the end and softens both edges.</summary>
    private static void Trim(Waveform sound)
    {
        const int edge = 24;
        sound.CutSilence(sound.Peak * 0.0015f, shortest: Waveform.Rate / 100);
        // A fifth of the length bounds the fade of short sounds: 50 milliseconds fade over 10, a
        // whole second over 33.
        sound.FadeOut(Math.Min(sound.Length / 5, Waveform.Rate / 30));
        for (int i = 0; i < edge; i++) sound.Scale(i, (float)i / edge);
    }

    /// <summary>What sounds beyond the loop's end fades out over its beginning, which fades in.</summary>
    private static void Close(Waveform sound, int length)
    {
        int blend = sound.Length - length;
        for (int i = 0; i < blend; i++)
        {
            // Sine and cosine keep the summed power even; halfway both are 0.71. At i = 0 only the
            // sample at length is heard, the one that followed the last kept sample, so the seam
            // has no jump.
            double angle = Math.PI / 2 * i / blend;
            float come = (float)Math.Sin(angle), go = (float)Math.Cos(angle);
            sound.Left[i] = sound.Left[i] * come + sound.Left[length + i] * go;
            sound.Right[i] = sound.Right[i] * come + sound.Right[length + i] * go;
        }
        sound.Cut(length);
    }
}
