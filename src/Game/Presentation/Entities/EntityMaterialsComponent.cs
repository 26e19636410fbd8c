using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Values;
using R3;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Fight;

namespace Talvik.Presentation.Entities;

/// <summary>Changes how one model of a fighter is painted: it flashes, glows, shines through a showtime and fades.</summary>
public sealed class EntityMaterialsComponent : Behaviour
{
    private const string FADE_PROPERTY = "_Fade", PROPERTY_COLOR_MAIN = "_Color", PROPERTY_EMISSION_COLOR = "_EmissionColor",
        PROPERTY_RIM_COLOR = "_OutlineColor", PROPERTY_HIDDEN_COLOR = "_HiddenColor";

    [Inject] private readonly IConfigService _configService = null!;
    [Inject("showtimehighlight")] private readonly Material _highlightMaterial = null!;
    [Inject("deathFade", Optional = true)] private readonly Material? _deathFadeMaterial = null;

    private readonly CancellationTokenSource _lifetime = new();
    private Model? _renderer;
    private Material _defaultMaterial = null!, _highlightedMaterial = null!;
    private Colour _defaultEmissiveValue, _warpColour, _hitColour, _woundColour;
    private TweenParameters _warpTween = new(), _hitTween = new(), _woundTween = new();

    /// <summary>The glow of a hero who comes out of a portal, or goes into one.</summary>
    public void StartWarpEffect(bool warpIn)
    {
        if (_renderer is not { } renderer) return;
        var material = renderer.Material;
        material.SetColour(PROPERTY_EMISSION_COLOR, warpIn ? _defaultEmissiveValue : _warpColour); // until the first step
        Glow(_warpTween, material, _warpColour, warpIn);
    }

    /// <summary>The flash's curve has to end at 0, or the glow stays.</summary>
    public void HitFlash(bool isWound = false)
    {
        if (_renderer is { } renderer)
            Glow(isWound ? _woundTween : _hitTween, renderer.Material, isWound ? _woundColour : _hitColour, backwards: false);
    }

    public void SetRim(Colour colour)
    {
        if (_renderer != null) _defaultMaterial.SetColour(PROPERTY_RIM_COLOR, colour);
    }

    /// <summary>Completes when the model has faded out.</summary>
    public async Task Fade(float fadeTime, CancellationTokenSource cancellationTokenSource)
    {
        if (_renderer is not { } renderer) return;
        var material = (_deathFadeMaterial ?? _defaultMaterial).Copy();
        foreach (string kept in (string[])[PROPERTY_COLOR_MAIN, PROPERTY_EMISSION_COLOR])
            if (_defaultMaterial.Has(kept)) material.SetColour(kept, _defaultMaterial.GetColour(kept));
        renderer.Material = material;
        for (float time = 0; time < fadeTime; time += GameTime.Delta)
        {
            material.SetFloat(FADE_PROPERTY, time / fadeTime);
            await Wait.NextFrame(cancellationTokenSource.Token);
        }
        material.SetFloat(FADE_PROPERTY, 1);
    }

    /// <summary>Lets one look through the living body, in a showtime too.</summary>
    /// <param name="share">How much of it is gone.</param>
    public void SeeThrough(float share)
    {
        if (_renderer == null) return;
        _defaultMaterial.SetFloat(FADE_PROPERTY, share);
        _highlightedMaterial.SetFloat(FADE_PROPERTY, share);
    }

    /// <summary>Shows what others hide of the living body, in a showtime too.</summary>
    /// <param name="colour">None if it is clear.</param>
    public void ShowHidden(Colour colour)
    {
        if (_renderer == null) return;
        _defaultMaterial.SetColour(PROPERTY_HIDDEN_COLOR, colour);
        _highlightedMaterial.SetColour(PROPERTY_HIDDEN_COLOR, colour);
    }

    public void SetHighlight(bool enabled)
    {
        if (_renderer is { } renderer) renderer.Material = enabled ? _highlightedMaterial : _defaultMaterial;
    }

    protected override void OnStarted()
    {
        _renderer = Object.Get<Model>();
        if (_renderer == null)
        {
            Enabled = false;
            return;
        }
        _defaultMaterial = _renderer.Material;
        _defaultEmissiveValue = _defaultMaterial.GetColour(PROPERTY_EMISSION_COLOR);
        _highlightedMaterial = _highlightMaterial.Copy();
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(config =>
        {
            (_warpColour, _warpTween) = (config.EncounterWarpColour, config.EncounterWarpTween ?? _warpTween);
            (_hitColour, _hitTween) = (config.HitFlashColour, config.HitFlashTween ?? _hitTween);
            (_woundColour, _woundTween) = (config.WoundFlashColour, config.WoundFlashTween ?? _woundTween);
        }));
    }

    protected override void OnDestroyed() => _lifetime.Cancel();

    /// <summary>Glows may overlap: the one that began last is seen.</summary>
    private void Glow(TweenParameters tween, Material material, Colour colour, bool backwards) => TweenUtils.TweenTask(tween, way =>
    {
        float share = Math.Clamp(backwards ? 1 - way : way, 0, 1);
        material.SetColour(PROPERTY_EMISSION_COLOR, Colour.Mix(_defaultEmissiveValue, colour, share));
    }, cancellationToken: _lifetime.Token).Detach();
}
