using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>Somebody to practise on, who is soon as good as new.</summary>
public sealed class TrainingDummy : Behaviour
{
    private const float FirstRest = 1, Rest = 5, Balm = 9999;

    protected override void OnStarted()
    {
        var stats = Object.Get<BaseStats>()!;
        Keep(Observable.Timer(TimeSpan.FromSeconds(FirstRest), TimeSpan.FromSeconds(Rest)).Subscribe(_ =>
        {
            if (stats.Health < stats.GetStatValue(Stat.MaxHealth)) stats.ModifyHealth(new HealthChangedSource(stats, Balm) { DrawText = false, PlayHitVFX = false });
        }));
    }
}
