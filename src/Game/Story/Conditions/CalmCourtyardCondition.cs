using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.Challenges;
using Talvik.DailyRewards;
using Talvik.Gacha;
using Talvik.GameContexts;
using Talvik.Generation;
using Talvik.Hub;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Conditions;

/// <summary>
/// Holds when for a moment nothing has been taught or given in the courtyard, and the player is looking at it: what can wait must not throw
/// out a lesson that begins on arrival, come between two of a chain, or lie over a gift, the notice board or the page on which somebody
/// spends.
/// </summary>
public sealed class CalmCourtyardCondition : GameCondition
{
    private static readonly TimeSpan Moment = TimeSpan.FromSeconds(0.5);

    /// <summary>It also holds where the player chooses a realm: for what they have to hear before a run.</summary>
    [Authored] private bool _orAtRealms;

    /// <summary>It only holds as long as nothing has been taught or told since the player came home: one talk is enough.</summary>
    [Authored] private bool _isFirstWord;

    /// <summary>It only holds for somebody who was last in this realm: what was found elsewhere is no news to them.</summary>
    [Authored] private DungeonInstanceDefinition? _backFrom;

    public override Observable<bool> ObserveConditionsMet() => Observable.CombineLatest(
            Service<GameContextService>().ObserveIsInHub,
            _isFirstWord ? ObserveNothingSaidYet() : Service<FtueService>().ObserveInTutorial().Select(static teaching => !teaching),
            new RewardSequenceFinishedCondition().ObserveConditionsMet(),
            Service<WorldSelectionService>().ObserveUndisturbed(),
            ObserveComesFrom(_backFrom))
        .CombineLatest(ObserveShown(_orAtRealms), static (answers, isShown) => isShown && answers.All(static isCalm => isCalm))
        .DistinctUntilChanged()
        .Select(static calm => calm
            ? Observable.Timer(Moment, StreamTime.Real).Select(static _ => true).Prepend(false)
            : Observable.Return(false))
        .Switch().DistinctUntilChanged();

    /// <summary>Whether no other page, gift or notice board lies over the courtyard.</summary>
    internal static Observable<bool> ObserveShown(bool orAtRealms = false) =>
        Service<FrontendNavigationService>().ObserveActiveScreen().CombineLatest(
            Service<CharacterService>().ObserveHeroShown(), Service<GachaService>().ObserveGachaScreenModel(),
            Service<IPlayerService>().ObservePlaverLevelScreenModel(), Service<DailyRewardService>().ObserveDailyRewardScreenModel(),
            Service<DailyChallengeService>().ObserveDailyChallengeScreenModel(),
            (screen, isWithHero, lockers, levels, gift, board) =>
                !isWithHero && lockers == null && levels == null && gift == null && board == null
                && (screen == FrontEndScreenType.Hub || (orAtRealms && screen == FrontEndScreenType.Dungeons)));

    private static Observable<bool> ObserveComesFrom(DungeonInstanceDefinition? realm) =>
        Service<DungeonService>().ObserveCurrentDungeon().Select(last => realm == null || last == realm);

    private static Observable<bool> ObserveNothingSaidYet() => Service<GameContextService>().ObserveIsInHub.DistinctUntilChanged()
        .Select(static _ => Service<FtueService>().ObserveInTutorial().Select(static teaching => !teaching).TakeUntil(static calm => !calm))
        .Switch();
}
