using Engine.Content;

namespace Engine.Sound;

/// <summary>Several clips in the place of one: each time it begins, the next of them is heard.</summary>
public sealed class AlternatingClip() : AudioClip("", "", 0)
{
    /// <summary>Heard from the first to the last, and then again.</summary>
    [Authored(Required = true)] public List<AudioClip> Clips = null!;

    /// <summary>How often it has begun. Whoever remembers it lets the turns go on another day.</summary>
    public int Begun { get; set; }

    internal override AudioClip Turn => Clips[Begun % Clips.Count];

    public override void Expect(bool soon = true) => Turn.Expect(soon);

    internal override void PassTurn() => Begun++;
}
