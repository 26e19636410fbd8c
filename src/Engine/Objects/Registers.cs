using System.Runtime.InteropServices;

namespace Engine.Objects;

/// <summary>For the lists in which things enter themselves while they live: animators, colliders, observers.</summary>
internal static class Registers
{
    /// <summary>Searches by identity and from the end: most who leave came late, since effects live shorter than fighters.</summary>
    /// <returns>-1 if it is not there.</returns>
    public static int PlaceOf<T>(this List<T> all, T entry) where T : class?
    {
        var entries = CollectionsMarshal.AsSpan(all);
        int place = entries.Length - 1;
        while (place >= 0 && !ReferenceEquals(entries[place], entry)) place--;
        return place;
    }

    public static void StrikeOff<T>(this List<T> all, T entry) where T : class
    {
        if (all.PlaceOf(entry) is >= 0 and int place) all.RemoveAt(place);
    }
}
