namespace Engine.Animation;

/// <summary>Turns the names of states, tags and parameters into numbers, the same in every run.</summary>
public static class NameHash
{
    public static int Of(ReadOnlySpan<char> name)
    {
        uint hash = 2166136261;
        foreach (char letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }
}
