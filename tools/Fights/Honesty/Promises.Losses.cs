using Engine.Loop;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Fights.Honesty;

// What fighters lose.
internal sealed partial class Promises
{
    /// <summary>Seconds within which losses come at one moment, and for which a great blow that got through is the news.</summary>
    private const float Moment = 0.3f, News = 1;

    /// <summary>Seconds from the end of a great blow until all of its harm is done.</summary>
    private const float Aftermath = 2.5f;

    private readonly List<(BaseStats Hero, float Share, float Second)> _sudden = [];

    /// <summary>Those among the foes that only stood there at first.</summary>
    private readonly HashSet<BaseStats> _things;
    private Miss? _miss;

    /// <summary>The share that the bar of each hero has shown as about to be lost, while a great blow was last wound up.</summary>
    private Dictionary<BaseStats, float> _shown = [];

    private void Hurt(HealthChangedEvent change)
    {
        GreatLossIsAnnounced(change);
        if (_miss?.Blow.AbilitySource.Stats != change.Source.Maker || change.Source.IsUnannounced || change.Source.StatusEffect != null
            || !IsLatest(_miss!.Blow)) return; // what lies on somebody harms them all the while
        if (_miss!.Add(change) >= Great) _miss.FeltAt ??= _fight.Seconds;
        BarsTellTheLoss(_miss, change.Target);
    }

    /// <summary>Its maker may have been provoked since, or have thrown something else. Some drive up to whom they hit, which takes a while.</summary>
    private static bool IsLatest(Ability blow) => (blow.Phase == AbilityPhase.InProgress || GameTime.Seconds - blow.FiredAt < Aftermath)
        && GreatBlows.Of(blow.AbilitySource.Stats!).All(other => other.FiredAt <= blow.FiredAt);

    /// <summary>By a great blow of whoever did it, by whatever else shows itself, or by something that the hero wears. Small hits add up if they come together.</summary>
    private void GreatLossIsAnnounced(HealthChangedEvent change)
    {
        if (change.Source.StatusEffect != null || change.Source.Maker is not { } maker || _fight.IsHero(maker) || GreatBlows.Of(maker).Any(WasSeen)) return;
        if (change.Source.Ability is { } ability && GreatBlows.IsSeenComing(ability)
            && GameTime.Seconds - ability.BegunAt > ToSeeIt) return;
        _sudden.RemoveAll(loss => _fight.Seconds - loss.Second > Moment);
        _sudden.Add((change.Target, -change.Delta / change.Target.GetMaxHealth(), _fight.Seconds));
        float share = _sudden.Where(loss => loss.Hero == change.Target).Sum(static loss => loss.Share);
        if (share < Great) return;
        Note(Promise.GreatLossIsAnnounced, $"{change.Target.Name}, {100 * share:f0} %, {maker.Name}: {change.Source.Ability?.Name}");
        _sudden.Clear();

        // Whoever sets off what says "Wait!" has seen that too.
        static bool WasSeen(Ability blow) => blow.Phase == AbilityPhase.Casting ? blow.BegunAt < GameTime.Seconds - ToSeeIt
            : (blow.Phase == AbilityPhase.InProgress || GameTime.Seconds - blow.FiredAt < Aftermath)
                && (blow.FiredAt - blow.BegunAt > ToSeeIt || GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
    }

    /// <summary>A bar that shows all as lost cannot show more, though whoever is healed between two parts of a blow can lose more.</summary>
    private float FindShown(BaseStats hero)
    {
        float stake = _answers.FindStake(hero);
        return stake > 0 && stake > hero.HealthShare - More ? 1 : stake;
    }

    /// <summary>Players choose by them which blow to bear. One that only a wrong press brings threatens nobody before that.</summary>
    private void BarsTellTheLoss(Miss miss, BaseStats hero)
    {
        if (miss.IsTold || GreatBlows.AnswerTo(miss.Blow) == BlowAnswer.Wait || miss.LostBy(hero) <= miss.Shown.GetValueOrDefault(hero) + More) return;
        miss.IsTold = true;
        Note(Promise.BarsTellTheLoss, $"{NameOf(miss.Blow)}, {hero.Name}, {100 * miss.LostBy(hero):f0} % for {100 * miss.Shown.GetValueOrDefault(hero):f0} %");
    }

    /// <summary>Then no praise stands there, and a word tells of the miss.</summary>
    private void MissIsFelt()
    {
        if (_miss is not { FeltAt: { } felt, IsJudged: false } miss || _fight.Seconds < felt + Moment) return;
        bool isPraised = (Read("stopped") ?? Read("opening-hit")) != null, isTold = Read("too-soon") != null;
        if (isPraised || (!isTold && _fight.Seconds > felt + News / 2)) Note(Promise.MissIsFelt, $"{NameOf(miss.Blow)}, {Read("stopped") ?? Read("opening-hit") ?? "no word"}");
        miss.IsJudged = isPraised || _fight.Seconds > felt + News / 2;
    }

    /// <summary>Whoever helps a boss goes with it, and a thing when its moment is over. All others are beaten by somebody.</summary>
    private void NobodyJustGivesUp(HealthChangedEvent change)
    {
        bool isLed = Array.Exists(_combat.AllEnemies, static foe => Talvik.Entities.EnemyConfig.Of(foe) is { LeadsFight: true });
        float share = -change.Delta / change.Target.GetMaxHealth();
        if (!isLed && change.Target.IsDead && !_things.Contains(change.Target) && share > Great
            && (change.Source.Maker == null || change.Source.Maker == change.Target))
            Note(Promise.NobodyJustGivesUp, $"{change.Target.Name}, {100 * share:f0} %");
    }

    /// <summary>A great blow that got through.</summary>
    private sealed class Miss(Ability blow, Dictionary<BaseStats, float> shown)
    {
        private readonly Dictionary<BaseStats, float> _lost = [];

        public Ability Blow => blow;

        /// <summary>When it had taken much from somebody.</summary>
        public float? FeltAt { get; set; }

        public bool IsJudged { get; set; }

        /// <summary>What bars had shown, and whether it was noted that they were wrong.</summary>
        public Dictionary<BaseStats, float> Shown => shown;
        public bool IsTold { get; set; }

        public float LostBy(BaseStats hero) => _lost.GetValueOrDefault(hero);

        /// <returns>What it has taken from this hero, as a share of full health.</returns>
        public float Add(HealthChangedEvent change) => _lost[change.Target] = _lost.GetValueOrDefault(change.Target) - change.Delta / change.Target.GetMaxHealth();
    }
}
