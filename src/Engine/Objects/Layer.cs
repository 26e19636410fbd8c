using Engine.Content;

namespace Engine.Objects;

/// <summary>One of 32 groups of objects by which cameras, rays and contacts choose.</summary>
public readonly record struct Layer(int Number) : IWrittenAs<Layer, string>
{
    private static readonly List<string> Names = ["Default"];

    /// <summary>The layer of this name. The program names all its layers when it starts.</summary>
    public static Layer Add(string name)
    {
        lock (Names)
        {
            if (!Names.Contains(name)) Names.Add(name);
            return new Layer(Names.IndexOf(name));
        }
    }

    public static Layer FromWritten(string written)
    {
        lock (Names)
        {
            int number = Names.IndexOf(written);
            return number >= 0 ? new Layer(number) : throw new FormatException($"the layers are {string.Join(", ", Names)}");
        }
    }

    public override string ToString()
    {
        lock (Names) return Number < Names.Count ? Names[Number] : $"layer {Number}";
    }
}
