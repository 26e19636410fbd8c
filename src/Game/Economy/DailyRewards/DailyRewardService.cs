/*
 * Keeps two saved values, the day reached and the time of the last claim, and derives the calendar
 * from them. A claim is checked against both, then advances both and pays, which moves the next
 * gift to the following midnight. LoadSaveData restores the values and starts the watch for a
 * clock that is set back; Dispose ends it.
 */
using Engine.Streams;
using R3;
using Talvik.Analytics;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Saves;
using Talvik.Shop;
using Talvik.Time;
using Talvik.Tutorials;

namespace Talvik.DailyRewards;

/// <summary>Pays one gift a day. The round only moves on when a gift is claimed, so missed days cost nothing.</summary>
public sealed class DailyRewardService(DailyRewardConfig config, FtueService ftueService, RewardService rewardService,
    TimeService timeService, AnalyticsEventService analyticsEventService, RewardIconAssets rewardIconAssets) : ISaveHandler, IDisposable
{
    private readonly CurrentValue<int> _currentDay = new(0);
    /// <summary>
    /// The minimum stands for "never claimed": the midnight after it is long past, so the first
    /// gift is due at once.
    /// </summary>
    private readonly CurrentValue<DateTime> _lastRewardClaimed = new(DateTime.MinValue);
    private readonly CurrentValue<bool> _showScreen = new(false);
    private readonly SerialDisposable _clockWatch = new();

    public bool DailyRewardScreenVisible => _showScreen.Value;

    /// <summary>
    /// Without a lesson in the config this stays false, whatever the player has completed.
    /// </summary>
    public Observable<bool> ObserveEnabled() =>
        ftueService.ObserveCompletedTutorials().Select(completed => config.UnlockAfter is { } lesson && completed.Contains(lesson.Id));

    public Observable<DateTime> ObserveNextRewardAvailable() => _lastRewardClaimed.Select(MidnightAfter);

    public void ShowDailyRewardScreen()
    {
        if (!_showScreen.Value) _showScreen.Value = true;
    }

    /// <summary>None while the screen is closed.</summary>
    public Observable<DailyRewardScreenModel?> ObserveDailyRewardScreenModel() =>
        Observable.CombineLatest(_showScreen, _currentDay, ObserveNextRewardAvailable(),
            (show, day, next) => show ? BuildScreen(day, next) : null);

    public void GetSaveData(SaveData saveData) =>
        saveData.DailyReward = new DailyRewardSaveData { CurrentDay = _currentDay.Value, LastRewardClaimed = _lastRewardClaimed.Value };

    /// <summary>The round may have become shorter since the day was saved.</summary>
    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if (saveData?.DailyReward is { } saved)
        {
            // The clamp comes before the remainder because % keeps the sign: -1 % 7 is -1, a day
            // that could not be claimed. In a round of 7, a saved 9 becomes 2.
            _currentDay.Value = WithinRound(Math.Max(0, saved.CurrentDay));
            _lastRewardClaimed.Value = saved.LastRewardClaimed;
        }
        // A claim made under a clock that ran ahead would block the gifts until that future day
        // has passed. Once it lies further ahead than the tolerance, it is moved to now, and the
        // wait ends at the next midnight. Assigning to the serial disposable drops the previous
        // watch, so repeated loads don't stack up.
        _clockWatch.Disposable = timeService.ObserveSetBack()
            .Where(_ => _lastRewardClaimed.Value > timeService.Now + TimeService.DayTolerance)
            .Subscribe(_ => _lastRewardClaimed.Value = timeService.Now);
        return Observable.Return(Unit.Default);
    }

    public void Dispose() => _clockWatch.Dispose();

    /// <summary>
    /// A claim at 23:50 opens the next gift ten minutes later, one at 00:10 almost a day later. The
    /// last date that DateTime can hold has no day after it, and AddDays would throw.
    /// </summary>
    private static DateTime MidnightAfter(DateTime time) => time.Date == DateTime.MaxValue.Date ? time : time.Date.AddDays(1);

    /// <summary>
    /// Max avoids a division by zero when no rewards are configured. The remainder is a reward's
    /// Day only if the days run from 0 to the count less one without gaps.
    /// </summary>
    private int WithinRound(int day) => day % Math.Max(1, config.Rewards.Count);

    private DailyRewardScreenModel BuildScreen(int currentDay, DateTime next) => new()
    {
        NextRewardAvailable = next,
        Rewards = [.. config.Rewards.Select(reward => new DailyRewardModel
        {
            Day = reward.Day,
            CurrentDay = currentDay,
            NextAvailableTime = next,
            DailyRewardItems = [.. reward.Items.Select(BuildItem)],
            OnClaim = () => Claim(reward),
        })],
        OnCloseClicked = () => _showScreen.Value = false,
    };

    private ItemQuantityModel BuildItem(ItemQuantity gift)
    {
        // Tokens of a known character are shown as that character's card, anything else by the
        // item's icon.
        if (gift.Item is not { Type: ItemType.CharacterToken, Character: { } hero }) return new(gift.Item, gift.Quantity, rewardIconAssets);
        var card = new CharacterPanelModel(hero, CharacterState.DefaultUnlocked, canUpgrade: false);
        return new(new ShopCharacterTokensModel { PanelModel = card }, gift.Quantity);
    }

    private void Claim(DailyReward reward)
    {
        // Checked again here because the delegate may be called late or twice. After a claim the
        // day no longer matches; in a round of one day it does, and the midnight check refuses
        // instead.
        if (reward.Day != _currentDay.Value || timeService.Now < MidnightAfter(_lastRewardClaimed.Value)) return;
        // Closing first means that the changes below build no further calendar. Day and time
        // advance before the award, so a second call during it pays nothing. In a round of 7, day
        // 6 leads back to 0.
        _showScreen.Value = false;
        _lastRewardClaimed.Value = timeService.Now;
        _currentDay.Value = WithinRound(reward.Day + 1);
        rewardService.AwardAndShow(reward.Items, $"Daily gift, day {reward.Day + 1}");
        analyticsEventService.SendDailyRewardClaimed(reward.Day);
    }
}
