namespace Talvik.Summons;

/// <summary>A summon was refused, because another one has the only place.</summary>
public sealed class SummonSwapModel
{
    /// <summary>Who has the place.</summary>
    public required string Equipped;

    /// <summary>Puts that one back and gives the refused one its place.</summary>
    public required Action SwapClicked;
}
