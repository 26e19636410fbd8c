using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Barks;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Fight;

/// <summary>
/// While the squad comes in, whoever leads the fight is looked at and says its first words. Nobody strikes before it has spoken. A great boss does
/// that on its stage, and stays there while it talks with the squad. Then it comes down: what shields they had are gone, and there is a breath to
/// see the room.
/// </summary>
public sealed class BossEntranceService(BarkService barkService, CombatService combatService, IPartyService partyService,
    SettingsService settingsService, TimeService timeService, UIService uiService, ValueTrackerService valueTrackerService)
{
    /// <summary>Seconds from its stage to its place in the fight.</summary>
    public const float LeapTime = 0.65f;

    /// <summary>Real seconds: for whoever has never met it, for whoever knows it, and for whoever is in a hurry.</summary>
    private const float FirstTime = 2.8f, Usual = 2, Hurried = 1.2f;

    /// <summary>Real seconds from a great boss's landing to its fight.</summary>
    private const float Breath = 1.8f, ShortBreath = 0.6f;

    private readonly CurrentValue<BaseStats?> _entering = new(null), _onStage = new(null);
    private bool _isSkipped;

    /// <summary>The boss who has the picture for itself.</summary>
    public Observable<BaseStats?> ObserveEntering => _entering;

    /// <summary>Whether somebody else has it: then this foe would only stand before a face or behind a name.</summary>
    public Observable<bool> ObserveOutOfPicture(BaseStats? foe) =>
        _entering.Select(boss => boss != null && boss != foe && foe?.IsPlayer() == false).DistinctUntilChanged();

    /// <summary>The great boss who still stands above all others.</summary>
    public Observable<BaseStats?> ObserveOnStage => _onStage.DistinctUntilChanged(); // it leaps only once

    /// <summary>The player has read enough of its first words.</summary>
    public void Skip() => _isSkipped = true;

    /// <summary>Begins with the first light in the room, and ends when its boss has spoken; at once where there is none.</summary>
    public async Task Enter(EncounterEvent? fight, CancellationToken left)
    {
        if (_onStage.Value != null) End(); // the player went home in the middle of its talk
        if (fight?.AllEnemies().Any(static foe => foe.LeadsFight) != true) return;
        BaseStats? boss = null;
        await Wait.Until(
            () => (boss = Array.Find(combatService.AllEnemies, static foe => EnemyConfig.Of(foe) is { LeadsFight: true })) != null, left);
        if (EnemyConfig.Of(boss) is { IsBoss: true }) _onStage.Value = boss;
        barkService.ClearActiveBarks(); // nobody else has a say
        await Wait.Until(() => !uiService.IsBlack, left);
        uiService.SetHudVisibility(_onStage.Value == null ? HudElement.Extras : HudElement.None);
        _isSkipped = false;
        _entering.Value = boss;
        try
        {
            await Pass(TimeFor(boss!), boss!, left, mayBeSkipped: true);
        }
        finally
        {
            _entering.Value = null;
            if (_onStage.Value == null) End();
        }
    }

    /// <summary>All is said. Ends when the fight may begin; at once if nobody is on a stage.</summary>
    public async Task ComeDown(CancellationToken left)
    {
        if (_onStage.Value is not { } boss) return;
        _onStage.Value = null;
        try
        {
            await Pass(LeapTime, boss, left);
            // They last from room to room, and a squad that has gathered much would be hurt by nothing for half a fight. Blocks fall to plain blows.
            foreach (var hero in partyService.LocalPlayerPartyValue?.Members ?? []) hero.Stats.ModifyShield(-hero.Stats.Shield);
        }
        finally
        {
            End();
        }
        await Pass(settingsService.IsHurried ? ShortBreath : Breath, boss, left);
    }

    private void End()
    {
        _onStage.Value = null;
        uiService.SetHudVisibility(HudElement.All);
    }

    private async Task Pass(float seconds, BaseStats boss, CancellationToken left, bool mayBeSkipped = false)
    {
        double end = timeService.PlayedSeconds + seconds;
        await Wait.Until(() => boss.IsDestroyed || (mayBeSkipped && _isSkipped) || timeService.PlayedSeconds >= end, left);
    }

    private float TimeFor(BaseStats boss) => settingsService.IsHurried ? Hurried
        : valueTrackerService.GetValue(TrackerKeyConstants.MeetFoe + EnemyConfig.Of(boss)!.Name) == 0 ? FirstTime : Usual;
}
