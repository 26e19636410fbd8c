/*
 * Runs the game's sound on a mixer that only moves when a test advances it. Play binds that mixer
 * and the services into a fixture, and For then drives fixture and mixer in equal steps.
 */
using Engine.Injection;
using Engine.Sound;
using Engine.Sound.Mixing;
using Engine.Sound.Recipes;
using Engine.Tests;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.GameContexts;

namespace Game.Tests;

/// <summary>Sound without a card: it takes its time and cannot be heard.</summary>
internal sealed class Silence
{
    public Mixer Mixer { get; } = new(new Dictionary<string, GroupSettings> { ["music"] = new(), ["ambience"] = new(), ["fight"] = new() });

    public static AudioClip Clip(string name, float seconds) => new(name, new Samples(default, 1, (int)(seconds * Mixer.Rate)));

    public GameFixture Play(Action<Bindings>? bind = null) => new(bindings =>
    {
        bindings.Value(Mixer);
        bindings.Single<GameContextService>();
        bindings.Single<EncounterService>();
        bindings.Single<ValueTrackerService>();
        // Comes last, so a test adds its own bindings after these.
        bind?.Invoke(bindings);
    });

    /// <summary>Lets the game and its sound go on together.</summary>
    public void For(GameFixture game, float seconds)
    {
        const double Frame = 0.01;
        // Rounding matters: 0.29f / 0.01 is slightly below 29, and a bare cast would lose a frame.
        for (int i = 0; i < (int)Math.Round(seconds / Frame); i++)
        {
            game.Frames(1, (float)Frame);
            Mixer.Advance(Frame);
        }
    }
}
