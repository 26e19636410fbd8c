using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Paints all models of a fighter alike, and lets those shine who take part in a showtime.</summary>
public sealed class EntityMaterialsController : Behaviour
{
    [Inject] private readonly AbilityVFXService _abilityVFXService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly List<EntityMaterialsComponent> _materialsComponents = [];
    private BaseStats? _stats;
    private bool _inShowTime, _faded;

    public void StartWarpSequence(bool warpIn)
    {
        foreach (var part in _materialsComponents) part.StartWarpEffect(warpIn);
    }

    /// <param name="colour">Light on the line around the body; black leaves it as it is.</param>
    public void SetRim(Colour colour)
    {
        foreach (var part in _materialsComponents) part.SetRim(colour);
    }

    /// <param name="isWound">Brighter and longer, so that it is seen in a crowd.</param>
    public void StartHitFlashEffect(bool isWound = false)
    {
        foreach (var part in _materialsComponents) part.HitFlash(isWound);
    }

    /// <summary>Waits for the end of a showtime that the fighter takes part in.</summary>
    public async Task Fade(float fadeTime, CancellationTokenSource cancellationTokenSource)
    {
        if (_materialsComponents.Count == 0) return;
        await Wait.Until(() => !_inShowTime, cancellationTokenSource.Token);
        _faded = true;
        await Task.WhenAll(_materialsComponents.ConvertAll(part => part.Fade(fadeTime, cancellationTokenSource)));
    }

    /// <summary>Stops the death fade, for a fighter who is revived during it.</summary>
    public void EndFade()
    {
        if (!_faded) return;
        _faded = false;
        ToggleHighlights(false);
    }

    public void ToggleHighlights(bool enabled)
    {
        if (_faded) return;
        foreach (var part in _materialsComponents) part.SetHighlight(enabled);
        _inShowTime = enabled;
    }

    protected override void OnStarted()
    {
        Object.GetAllBelow(_materialsComponents, withInactive: true);
        _stats = Object.Get<BaseStats>();
        Keep(_combatService.ObserveShowTimeInstance.CombineLatest(_abilityVFXService.VFXSettings, TakesPart)
            .Switch().DistinctUntilChanged().Subscribe(ToggleHighlights));
    }

    private Observable<bool> TakesPart(ShowTimeInstance showTime, AbilityVFXSettings? settings)
    {
        if (settings is not { CharacterHighlight: true } || showTime.Ability is not { } ability) return Observable.Return(false);
        if (showTime.Stats == _stats) return Observable.Return(true);
        return ability.ObserveActiveTargets.Select(targets => _stats != null && targets.Contains(_stats));
    }
}
