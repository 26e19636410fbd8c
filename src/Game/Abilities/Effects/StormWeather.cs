using Engine.Content;
using Engine.Objects;

namespace Talvik.Abilities;

/// <summary>What whirls around a great boss in its storm. While the player has to read a word only a thin line of it stays.</summary>
public sealed class StormWeather : Behaviour
{
    [Authored] private SceneObject[] _dense = [];

    public bool IsThin
    {
        set
        {
            foreach (var part in _dense) part.Active = !value;
        }
    }
}
