using Engine.Rendering;

namespace Talvik.Quality;

/// <summary>Lets parts of a place change its light for as long as they are there.</summary>
public sealed class RenderingService(Stage stage)
{
    private readonly OrderedDictionary<object, AmbientLightingSettings> _ambientLightingOverrides = new(ReferenceEqualityComparer.Instance);
    private AmbientLightingSettings _defaultAmbientLighting = new();
    private Lighting _light = stage.Light;

    /// <summary>The latest one is seen.</summary>
    public void OverrideAmbientLighting(object source, AmbientLightingSettings settings)
    {
        if (_ambientLightingOverrides.Count == 0 || _light != stage.Light)
        {
            _light = stage.Light;
            _defaultAmbientLighting = AmbientLightingSettings.CacheCurrentSettings(_light);
        }
        _ambientLightingOverrides[source] = settings;
        settings.Apply(_light);
    }

    /// <summary>The oldest one left is seen again, or else the light of the place. A new place may be there already: it keeps its own.</summary>
    public void ClearAmbientLightingOverride(object source)
    {
        if (!_ambientLightingOverrides.Remove(source)) return;
        var next = _ambientLightingOverrides.Count > 0 ? _ambientLightingOverrides.GetAt(0).Value : _defaultAmbientLighting;
        next.Apply(_light);
    }
}
