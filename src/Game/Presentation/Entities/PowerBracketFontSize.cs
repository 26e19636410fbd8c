using Engine.Content;

namespace Talvik.Presentation.Entities;

/// <summary>The font sizes of damage numbers while the squad's power lies in this bracket.</summary>
public struct PowerBracketFontSize
{
    private const int UsualSize = 10;

    [Authored] private int _minPower;
    [Authored] private int _maxPower;
    [Authored] private FontSizeDmgRange[]? _damageNumberSizes;

    public readonly int MinPower => _minPower;
    public readonly int MaxPower => _maxPower;

    /// <summary>Damage outside all ranges takes the size of the first.</summary>
    public readonly int GetSizeForDmg(int dmg)
    {
        foreach (var range in _damageNumberSizes ?? [])
            if (range.MinDmg <= dmg && dmg <= range.MaxDmg) return range.Size;
        return _damageNumberSizes is [var first, ..] ? first.Size : UsualSize;
    }
}

public struct FontSizeDmgRange
{
    public int MinDmg;
    public int MaxDmg;
    public int Size;
}
