/*
 * Offers switches for the character markers and AOE colour in CombatUIConfig. Each one reads its
 * flag from the observed record and writes back a copy with only that flag changed, so the other
 * settings keep their values.
 */
using Engine.Injection;
using Talvik.Config;
using Talvik.Fight;

namespace Talvik.DebugTools.Pages;

public sealed class DebugCombatUI() : DebugPage("Combat UI")
{
    [Inject] private IConfigService _configService = null!;

    protected override void AddRows()
    {
        Flag("Show Player Marker", ui => ui.ShowPlayerMarker, (ui, on) => ui with { ShowPlayerMarker = on });
        Flag("Show Ally Marker", ui => ui.ShowAllyMarker, (ui, on) => ui with { ShowAllyMarker = on });
        Flag("Show Enemy Marker", ui => ui.ShowEnemyMarker, (ui, on) => ui with { ShowEnemyMarker = on });
        Flag("Fade Character Markers On Death", ui => ui.FadeCharacterMarkersOnDeath,
            (ui, on) => ui with { FadeCharacterMarkersOnDeath = on });
        Flag("Fade Enemy Markers On Death", ui => ui.FadeEnemyMarkersOnDeath, (ui, on) => ui with { FadeEnemyMarkersOnDeath = on });
        Flag("Use Character AOE Colour", ui => ui.UseCharacterAOEColour, (ui, on) => ui with { UseCharacterAOEColour = on });
    }

    /// <summary>
    /// Names the record type once, so the lambdas above can be inferred, and leaves observing and
    /// saving to the base class's AddToggle.
    /// </summary>
    private void Flag(string label, Func<CombatUIConfig, bool> read, Func<CombatUIConfig, bool, CombatUIConfig> write) =>
        AddToggle(label, _configService, read, write);
}
