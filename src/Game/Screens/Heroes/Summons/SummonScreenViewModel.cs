using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Summons;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>A screen on which a summon can be chosen. It says for a moment when a second one is refused.</summary>
public abstract class SummonScreenViewModel<T> : AbstractViewModel<T>
{
    /// <summary>The message that only one summon comes along.</summary>
    [Authored(Required = true)] private SceneObject _equipError = null!;

    /// <summary>Seconds for which the message stays after the last refusal.</summary>
    [Authored] private float _equipErrorTimer = 2;

    [Inject] private readonly SummonSelectionService _summonSelectionService = null!;

    private Routine? _errorTimer;

    protected SummonSelectionService SummonSelectionService => _summonSelectionService;

    protected override void OnStarted() => Keep(_summonSelectionService.ObserveEquipSummonError().Where(_ => Runs).Subscribe(_ =>
    {
        _errorTimer?.Stop();
        _errorTimer = Run(ShowError());
    }));

    protected override void OnDisabled() => _equipError.Active = false;

    private IEnumerator ShowError()
    {
        _equipError.Active = false; // so that it shakes and sounds anew
        _equipError.Active = true;
        yield return new Pause(_equipErrorTimer);
        _equipError.Active = false;
    }
}
