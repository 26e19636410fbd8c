using System.Globalization;
using Engine.Input;

namespace Preview.Pictures;

/// <summary>A key that is pressed once while a film is taken.</summary>
internal sealed record KeyPress(string Key, float Time)
{
    /// <param name="text">Such as "&lt;Keyboard&gt;/1@2.5".</param>
    public static KeyPress Read(string text) =>
        new(text[..text.LastIndexOf('@')], float.Parse(text[(text.LastIndexOf('@') + 1)..], CultureInfo.InvariantCulture));

    /// <param name="now">Held for as long as a finger would.</param>
    public void Press(float now, float frame)
    {
        const float Held = 0.1f;
        if (now >= Time && now < Time + frame) GameInput.Current.Feed.Press(Key);
        if (now >= Time + Held && now < Time + Held + frame) GameInput.Current.Feed.Release(Key);
    }
}
