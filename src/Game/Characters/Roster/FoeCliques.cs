namespace Talvik.Roster;

/// <summary>The cliques of a realm's foes, as far as they matter for whoever chooses a squad.</summary>
/// <param name="Prevailing">The two that hold most of the foes' power.</param>
/// <param name="Majority">The one that holds more than half of it, if any does.</param>
public sealed record FoeCliques(IReadOnlyCollection<ElementalType> Prevailing, ElementalType? Majority)
{
    public static readonly FoeCliques None = new([], null);

    /// <summary>
    /// Above 1 a clique is strong there, below 1 weak. Nobody is called weak for a few foes who hit them harder: whoever reads that
    /// leaves a hero at home, so it takes more than half of them.
    /// </summary>
    public float ModifierOf(ElementalType? clique)
    {
        float modifier = clique?.GetModifierAgainst(Prevailing) ?? 1;
        return modifier < 1 && (Majority == null || clique!.GetModifierAgainst([Majority]) >= 1) ? 1 : modifier;
    }

    /// <summary>Those because of whom a clique is weak there.</summary>
    public ElementalType? TroubleOf(ElementalType? clique) => ModifierOf(clique) < 1 ? Majority : null;
}
