/*
 * Turns one layer of one note into a MonoSound that the caller owns and must dispose. Render has
 * Bend write the frequency of every sample, lets the generator follow it, then runs the early
 * filters, the drive, the late filters and Shape in that order. They all draw from the same dice,
 * so one draw more or less changes whatever comes after it.
 */
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis.Effects;
using Engine.Sound.Synthesis.Generators;

namespace Engine.Sound.Synthesis;

/// <summary>Renders one layer for one note: frequency, generator, filters, drive, envelope.</summary>
public static class LayerRenderer
{
    /// <summary>Samples between two looks at what moves slowly.</summary>
    private const int Step = 32;
    private const double MiddleC = 261.63;

    /// <param name="held">Seconds that the note is held.</param>
    /// <param name="strength">0 to 1</param>
    public static MonoSound Render(SoundLayer layer, double hertz, double held, float strength, Dice dice)
    {
        // A pitch set on the layer replaces that of the note, but the shift in semitones still
        // applies: 440 with a shift of 12 gives 880.
        double pitch = (layer.Pitch.Value > 0 ? layer.Pitch.Value : hertz) * Math.Pow(2, layer.Shift / 12.0);
        // The minimum keeps the buffer from being empty; Pluck, for one, reads the first frequency
        // unasked.
        var rendered = new MonoSound(Math.Max(64, (int)(layer.Length(held) * Waveform.Rate)));
        var sound = rendered.Samples;
        using (var frequency = new MonoSound(sound.Length))
        {
            Bend(frequency.Samples, layer, pitch, dice);
            layer.Sound.Fill(sound, frequency.Samples, layer, strength, dice);
        }
        foreach (var filter in layer.Filters)
            if (!filter.After) Apply(filter, sound, pitch, strength, dice);
        if (layer.Drive > 0) Saturate(sound, layer.Drive);
        foreach (var filter in layer.Filters)
            if (filter.After) Apply(filter, sound, pitch, strength, dice);
        Shape(layer, sound, held, strength, dice);
        return rendered;
    }

    /// <summary>Fills in the frequency of every sample.</summary>
    private static void Bend(Span<float> frequency, SoundLayer layer, double pitch, Dice dice)
    {
        float wander = 0, value = 0;
        double phase = dice.Unit();
        for (int i = 0; i < frequency.Length; i += Step)
        {
            double time = (double)i / Waveform.Rate;
            double semitones = layer.Bend?.At(time) ?? 0;
            if (layer.Vibrato is { } vibrato)
            {
                double grown = Math.Clamp((time - vibrato.Delay) / 0.25, 0, 1);
                semitones += Sine.At(phase + time * vibrato.Rate) * vibrato.Semitones * grown;
            }
            // A leaky sum, so the pitch strays slowly but always drifts back.
            wander = wander * 0.98f + dice.Both() * 0.2f;
            semitones += wander * layer.Jitter;
            float next = (float)(pitch * Math.Pow(2, semitones / 12));
            if (i == 0) value = next;
            int count = Math.Min(Step, frequency.Length - i);
            // Each block glides from the previous target to the new one, so the pitch has no steps
            // but lags by one block.
            for (int k = 0; k < count; k++) frequency[i + k] = value + (next - value) * k / Step;
            value = next;
        }
    }

    private static void Apply(Filter filter, Span<float> sound, double pitch, float strength, Dice dice)
    {
        // With Follow 1 the filter moves along with the pitch, with 0 it stays put. With Touch 1,
        // strength 0.5 halves its frequency and strength 1 leaves it alone.
        float scale = MathF.Pow((float)(pitch / MiddleC), filter.Follow) * MathF.Pow(2, (strength - 1) * 2 * filter.Touch);
        float bell = Decibels.ToGain(filter.Gain) - 1;
        var drift = new Wander(dice);
        var state = new StateFilter();
        // The output is a weighted sum of input, low and band. High is the input less the other
        // two, and a bell adds gain - 1 of the band, so a gain of 1 changes nothing. The first
        // match wins.
        var (dry, low, band) = filter switch
        {
            { Low: not null } => (0f, 1f, 0f),
            { High: not null } => (1, -1, -1),
            { Band: not null } => (0, 0, 1),
            _ => (1, 0, bell),
        };
        for (int i = 0; i < sound.Length; i += Step)
        {
            float hertz = filter.Frequency.At((double)i / Waveform.Rate, even: true) * scale;
            if (filter.Drift != null) hertz *= MathF.Pow(2, drift.Next(filter.Drift.Rate) * filter.Drift.Octaves);
            // The first block must set the filter; later ones only do so if its frequency can
            // move.
            if (i == 0 || !filter.Frequency.IsFlat || filter.Drift != null) state.Set(hertz, filter.Q);
            state.Run(sound.Slice(i, Math.Min(Step, sound.Length - i)), dry, low, band);
        }
    }

    private static void Saturate(Span<float> sound, float decibels)
    {
        // Takes back half of the drive in decibels, so a driven layer still gets louder, but less
        // so.
        float gain = Decibels.ToGain(decibels), back = 1 / MathF.Sqrt(gain);
        for (int i = 0; i < sound.Length; i++)
        {
            // The curve below reaches exactly 1 at 3, as 3 * 36 / 108, and would climb again
            // beyond it.
            float x = Math.Clamp(sound[i] * gain, -3, 3);
            sound[i] = x * (27 + x * x) / (27 + 9 * x * x) * back;
        }
    }

    private static void Shape(SoundLayer layer, Span<float> sound, double held, float strength, Dice dice)
    {
        // PieceRenderer corrects its rounded strengths with the same power of 1.5, so the two must
        // change together. Strength 0.6 is rendered at 0.75 and then scaled by 0.8^1.5.
        float level = Decibels.ToGain(layer.Level) * MathF.Pow(strength, 1.5f), swing = 1, slope = 0;
        var swell = new Wander(dice);
        double phase = dice.Unit();
        // The last 10 milliseconds, or a quarter of a very short sound, fade out, so that it ends
        // without a click even if the envelope is still open.
        int fade = Math.Min(sound.Length / 4, Waveform.Rate / 100);
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Waveform.Rate;
            if (i % Step == 0)
            {
                float next = 1;
                if (layer.Tremolo is { } tremolo) next = 1 - tremolo.Depth * (0.5f + 0.5f * Sine.At(phase + time * tremolo.Rate));
                if (layer.Swell != null) next *= Decibels.ToGain(swell.Next(layer.Swell.Rate) * layer.Swell.Decibels);
                if (i == 0) swing = next;
                // Measured from where swing really is, so rounding errors don't pile up from block
                // to block.
                slope = (next - swing) / Step;
            }
            swing += slope;
            float gain = layer.Env?.At(time, held) ?? 1;
            int left = sound.Length - i;
            if (left < fade) gain *= (float)left / fade;
            sound[i] *= gain * level * swing;
        }
    }

    /// <summary>A smooth walk between random heights from -1 to 1.</summary>
    private struct Wander(Dice dice)
    {
        private float _from = dice.Both(), _to = dice.Both();
        private double _place;

        /// <param name="rate">Heights a second.</param>
        public float Next(float rate)
        {
            // Counts on one call for every Step samples; more calls would speed up the walk.
            _place += rate * Step / Waveform.Rate;
            if (_place >= 1)
            {
                _place -= 1;
                _from = _to;
                _to = dice.Both();
            }
            // Eases in and out, so the walk has no kink at a height: 0.25 of the way gives 0.16.
            float share = (float)(_place * _place * (3 - 2 * _place));
            return _from + (_to - _from) * share;
        }
    }
}
