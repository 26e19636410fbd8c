namespace Talvik.Summons;

/// <param name="Seen">The player has looked at the summon since it was unlocked.</param>
public readonly record struct SummonState(bool Unlocked, bool Seen)
{
    public static readonly SummonState Default = new(Unlocked: false, Seen: false);

    public bool IsNew => Unlocked && !Seen;
}
