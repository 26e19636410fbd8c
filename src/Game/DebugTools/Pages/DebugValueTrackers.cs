/*
 * Shows one tracked value and changes it. The dropdown lists the public string constants of a
 * class and publishes the chosen key; the label follows that key's value, and the button sends the
 * key with the slider's number to the service.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Common.Text;
using Talvik.Counters;

namespace Talvik.DebugTools.Pages;

public sealed class DebugValueTrackers() : DebugPage("Value Trackers")
{
    [Inject] private ValueTrackerService _valueTrackerService = null!;

    private readonly CurrentValue<string?> _currentKey = new(null);
    private int _modValue;

    protected override void AddRows()
    {
        AddDropdown(null, TypeUtils.GetAllPublicConstantValues<string>(typeof(TrackerKeyConstants)), key => key,
            key => _currentKey.Value = key);
        int label = AddLabel("Current Value:");
        AddSlider(null, -100, 0, 100, change => _modValue = (int)change);
        AddButton("Modify", () =>
        {
            if (_currentKey.Value is { Length: > 0 } key) _valueTrackerService.UpdateValue(key, _modValue);
        });
        // While the key is null nothing is observed. A new key ends the watch on the former one.
        Follow(_currentKey.WhereNotNull().Select(_valueTrackerService.ObserveValue).Switch(),
            value => Menu.ConfigureLabel(label, $"Current value: {value}"));
    }
}
