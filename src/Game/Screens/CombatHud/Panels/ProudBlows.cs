using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Knows which blows players are proud of: those that come near the greatest one that a boss has taken in this fight. Each counts whole, with all
/// that its card has done: a boss falls to the last one with next to nothing left, and the greatest moment would have the smallest number.
/// </summary>
internal sealed class ProudBlows : IDisposable
{
    /// <summary>As a share of what that one took.</summary>
    private const float Near = 0.6f;

    private readonly CompositeDisposable _disposables = [];
    private float _greatest;

    /// <summary>The latest press that has struck a boss, and all that it has lost by that.</summary>
    private (Ability? Card, double BegunAt) _press;
    private float _taken;

    public ProudBlows(CombatService combatService, EncounterService encounterService)
    {
        _disposables.Add(encounterService.ObserveEventStart.Subscribe(_ => _greatest = 0));
        _disposables.Add(combatService.OnHealthChanged.Where(static hit => hit.Source.IsOfCard && ShareOfBar.IsLeader(hit)).Subscribe(Count));
    }

    /// <summary>All that it has done. Nothing where a boss gives up at the mere sight of a card, such as one that only heals.</summary>
    /// <param name="last">What has just felled a boss, and is not counted yet.</param>
    public float WholeOf(HealthChangedEvent last) =>
        (PressOf(last) == _press ? _taken : 0) + (last.Source.IsCertain ? 0 : last.Force / last.Target.Endurance);

    public bool Contain(float harm) => harm >= Near * _greatest;

    public void Dispose() => _disposables.Dispose();

    private static (Ability? Card, double BegunAt) PressOf(HealthChangedEvent change) =>
        change.Source.Ability is { } card ? (card, card.BegunAt) : default;

    private void Count(HealthChangedEvent change)
    {
        if (PressOf(change) != _press) (_press, _taken) = (PressOf(change), 0);
        _taken += change.ToldLoss;
        _greatest = MathF.Max(_greatest, _taken);
    }
}
