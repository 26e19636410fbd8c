using Engine.Content;
using Engine.Objects;
using Engine.Values;
using Talvik.Presentation.Effects;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>A marker on the ground with a hero on it, who greets and then fidgets now and again.</summary>
public sealed class FormationSlotViewModel : AbstractViewModel<FormationSlotModel>
{
    [Authored(Required = true)] private FloorMark _markerSprite = null!;
    [Authored(Required = true)] private TemplateStand _stand = null!;
    [Authored] private Colour _emptySlotColour;

    /// <summary>The shortest and the longest time between two fidgets, in seconds.</summary>
    [Authored] private float _minIdleDelay = 5;
    [Authored] private float _maxIdleDelay = 20;

    private Template? _shown;
    private Routine? _fidgeting;

    protected override void OnEnabled() => Greet();

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        Transform.LocalPosition = model.Offset with { Y = Transform.LocalPosition.Y };
        _markerSprite.Colour = model.CharacterPrefab != null ? model.Colour : _emptySlotColour;
        if (model.CharacterPrefab == _shown) return;
        _stand.Show(_shown = model.CharacterPrefab);
        if (Runs) Greet();
    }

    private void Greet()
    {
        _fidgeting?.Stop();
        _fidgeting = Run(_stand.GreetAndFidget(_minIdleDelay, _maxIdleDelay));
    }
}
