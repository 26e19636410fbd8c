using R3;
using Talvik.Encounters;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>Knows which blows players are proud of: those that come near the greatest one that foes have taken in this fight.</summary>
internal sealed class ProudBlows : IDisposable
{
    /// <summary>As a share of what that one took.</summary>
    private const float Near = 0.6f;

    private readonly CompositeDisposable _disposables = [];
    private float _greatest;

    public ProudBlows(CombatService combatService, EncounterService encounterService)
    {
        _disposables.Add(encounterService.ObserveEventStart.Subscribe(_ => _greatest = 0));
        _disposables.Add(combatService.OnHealthChanged.Where(static change => change.Target.GetAllegiance()?.IsPlayerAllegiance != true)
            .Subscribe(change => _greatest = MathF.Max(_greatest, change.ToldHarm)));
    }

    public bool Contain(HealthChangedEvent blow) => blow.ToldHarm >= Near * _greatest;

    public void Dispose() => _disposables.Dispose();
}
