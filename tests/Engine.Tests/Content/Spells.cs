/*
 * Asset kinds that the content and schema tests write in JSON, with spells, elements and a spell
 * book that refer to each other, and Values with a field for each written form. Private fields
 * take part through [Authored], public ones without it. Written names drop the underscore and the
 * capital, so _pause is "pause" and Mana is "mana".
 */
using Engine.Content;
using Engine.Values;

namespace Engine.Tests.Content;

// A small game's worth of authored kinds.

public sealed class Spell : Asset
{
    [Authored(IsId = true)] private Guid _id;

    /// <summary>Seconds until it can be cast again.</summary>
    [Authored(Min = 0, Max = 60)] private float _pause = 1;
    [Authored] private SpellCost? _cost;
    /// <summary>
    /// Each item is written as a group named after its kind, such as "Strike", which selects the
    /// class to create.
    /// </summary>
    [Authored] private List<SpellStep> _steps = [];

    public Guid Id => _id;
    public float Pause => _pause;
    public SpellCost? Cost => _cost;
    public IReadOnlyList<SpellStep> Steps => _steps;
}

public sealed class SpellCost
{
    public int Mana;
    public Element? Element;
}

public abstract class SpellStep
{
    public float Delay;
}

public sealed class Strike : SpellStep
{
    /// <summary>
    /// Leaving it out is reported as a mistake instead of giving 0.
    /// </summary>
    [Authored(Required = true)] private float _damage;

    public float Damage => _damage;
}

public sealed class Summon : SpellStep
{
    public Spell? Calls;
}

public sealed class Element : Asset
{
    public Colour Colour;
    public Dictionary<Element, float> Against = [];
}

public sealed class SpellBook : Asset
{
    public List<Spell> Spells = [];
}

[Flags]
public enum Sides { None = 0, Left = 1, Right = 2 }

/// <summary>One field for each form that a value can have.</summary>
public sealed class Values : Asset
{
    public string Text = "";
    public DayOfWeek Day;
    public Sides Sides;
    public Vector2 Place;
    public Colour Glow;
    public TimeSpan Long;
    public TimeSpan Short;
    public DateTime Date;
    public Curve Curve = Curve.Line;
    public Gradient Gradient = new(Colour.White);
    /// <summary>
    /// Starts at 3 so that a written null can be told from a field left out.
    /// </summary>
    public int? Maybe = 3;
    public Dictionary<string, int[]> Table = [];
    public Percent Chance;
}

/// <summary>Has a written form of its own.</summary>
public readonly record struct Percent(float Part) : IWrittenAs<Percent, string>
{
    /// <summary>
    /// Cuts off the last character and divides by 100: "25%" becomes 25 and then 0.25. Text without
    /// the sign or without a number before it throws.
    /// </summary>
    public static Percent FromWritten(string written) =>
        written.EndsWith('%') && float.TryParse(written[..^1], out float number)
            ? new Percent(number / 100)
            : throw new FormatException("a percentage ends in %");
}
