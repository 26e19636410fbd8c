using Engine.Content;
using Engine.Painting;
using Engine.Ui;
using Engine.Values;
using Talvik.Tooltips;

namespace Talvik.Roster;

/// <summary>A clique: it hits some others harder and some softer.</summary>
public sealed class ElementalType : Asset
{
    public string Name = "";
    public Sprite? Icon;
    public Colour Colour = Colour.White;
    public ColourPalette ColourPalette = new();

    /// <summary>Damage factors against other cliques; cliques that are left out take normal damage.</summary>
    public ElementalTypeModifier[] DamageModifiers = [];

    /// <summary>How hard it hits all of these together: above 1 it is strong against them, below 1 weak.</summary>
    public float GetModifierAgainst(IReadOnlyCollection<ElementalType> others)
    {
        float modifier = 1;
        foreach (var entry in DamageModifiers)
            if (others.Contains(entry.Type)) modifier *= entry.Modifier;
        return modifier;
    }

    public TooltipParams GetTooltipParameters()
    {
        var lines = new List<string>();
        AddLine("Deals strong damage to ", modifier => modifier > 1);
        AddLine("Weak against ", modifier => modifier < 1);
        return new TooltipParams { Title = $"Attribute type: {ColouredName}", Contents = string.Join("\n", lines), TapToClose = true };

        void AddLine(string start, Func<float, bool> fits)
        {
            string names = string.Join(", ", DamageModifiers.Where(entry => fits(entry.Modifier)).Select(entry => entry.Type.ColouredName));
            if (names.Length > 0) lines.Add(start + names + ".");
        }
    }

    private string ColouredName => $"<color={Rgba.Of(Colour with { A = 1 })}>{Name}</color>";
}

/// <summary>How much of a clique's damage reaches another: above 1 it is strong against it, below 1 weak.</summary>
public struct ElementalTypeModifier
{
    [Authored(Required = true)] public ElementalType Type;
    public float Modifier;
}
