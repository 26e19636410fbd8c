using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis.Generators;

/// <summary>Makes raw sound around a level of 1.</summary>
public interface IGenerator
{
    /// <summary>Fills a buffer that is silent so far, following a frequency given for every sample.</summary>
    /// <param name="strength">How hard the note is played, from 0 to 1.</param>
    void Fill(Span<float> output, ReadOnlySpan<float> frequency, SoundLayer layer, float strength, Dice dice);

    /// <summary>Seconds that a struck or plucked thing rings.</summary>
    float Ring(SoundLayer layer) => layer.Ring > 0 ? layer.Ring : 1.5f;
}
