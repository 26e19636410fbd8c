using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Shows the charge of a hero's supercharge. Without one the bar is hidden.</summary>
public sealed class EntitySuperchargeBar : Behaviour
{
    [Authored(Required = true)] private SceneObject _superchargeBar = null!;
    [Authored(Required = true)] private Image _superchargeFillBar = null!;

    private readonly CompositeDisposable _disposables = [];

    public void Configure(AbilitySet abilitySet)
    {
        _disposables.Clear();
        _superchargeBar.Active = false;
        if (abilitySet.Supercharge?.ChargeModule is not AbilitySuperchargeModule charge) return;
        _disposables.Add(charge.ObserveProgress.Subscribe(progress => _superchargeFillBar.FillAmount = progress));
        if (abilitySet.Stats is { } stats)
            _disposables.Add(stats.ObservableStatValue(Stat.Visibility).Subscribe(visibility => _superchargeBar.Active = visibility > 0));
    }

    protected override void OnDestroyed() => _disposables.Dispose();
}
