using Engine.Rendering;

namespace Talvik.Quality;

/// <summary>Lets objects override the scene's ambient light, and restores it when the last override ends.</summary>
public sealed class RenderingService(Stage stage)
{
    private readonly OrderedDictionary<object, AmbientLightingSettings> _ambientLightingOverrides = new(ReferenceEqualityComparer.Instance);
    private AmbientLightingSettings _defaultAmbientLighting = new();
    private Lighting _light = stage.Light;

    /// <summary>Applies the settings at once, also over other overrides.</summary>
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

    /// <summary>Applies the oldest remaining override, or else the original light. A scene loaded since is not touched.</summary>
    public void ClearAmbientLightingOverride(object source)
    {
        if (!_ambientLightingOverrides.Remove(source)) return;
        var next = _ambientLightingOverrides.Count > 0 ? _ambientLightingOverrides.GetAt(0).Value : _defaultAmbientLighting;
        next.Apply(_light);
    }
}
