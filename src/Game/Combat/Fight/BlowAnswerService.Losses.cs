using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Fight;

// What is coming: players see on the bars of their heroes what each ring will cost them, and so which one to stop first.
public sealed partial class BlowAnswerService
{
    private readonly Dictionary<BaseStats, float> _losses = [];

    /// <summary>The share of full health that great blows will take from this hero if nobody does anything more about them.</summary>
    public float FindLoss(BaseStats hero) => _losses.GetValueOrDefault(hero);

    private void ForeseeLosses()
    {
        _losses.Clear();
        foreach (var danger in _dangers)
        {
            if (!danger.IsOpen || GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Wait) continue;
            foreach (var hero in _heroes)
                if (GreatBlows.WillStrike(danger.Blow, hero.Stats))
                    _losses[hero.Stats] = MathF.Min(hero.Stats.HealthShare, FindLoss(hero.Stats) + GreatBlows.ForeseeLoss(danger.Blow, hero.Stats));
        }
    }
}
