using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Barks;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Fight;

/// <summary>While the squad comes in, a mini-boss is looked at and says its first words. Nobody strikes before it has spoken.</summary>
public sealed class BossEntranceService(BarkService barkService, CombatService combatService, SettingsService settingsService,
    TimeService timeService, UIService uiService, ValueTrackerService valueTrackerService)
{
    /// <summary>Real seconds: for whoever has never met it, for whoever knows it, and for whoever is in a hurry.</summary>
    private const float FirstTime = 2.8f, Usual = 2, Hurried = 1.2f;

    private readonly CurrentValue<BaseStats?> _entering = new(null);

    /// <summary>The mini-boss who has the picture for itself.</summary>
    public Observable<BaseStats?> ObserveEntering => _entering;

    /// <summary>Begins with the first light in the room, and ends when its mini-boss has spoken; at once where there is none.</summary>
    public async Task Enter(EncounterEvent? fight, CancellationToken left)
    {
        if (fight?.AllEnemies().Any(static foe => foe.IsMiniBoss) != true) return;
        BaseStats? boss = null;
        await Wait.Until(() => (boss = Array.Find(combatService.AllEnemies, static foe => EnemyConfig.Of(foe) is { IsMiniBoss: true })) != null, left);
        barkService.ClearActiveBarks(); // nobody else has a say
        await Wait.Until(() => !uiService.IsBlack, left);
        double end = timeService.PlayedSeconds + TimeFor(boss!);
        uiService.SetHudVisibility(HudElement.Extras);
        _entering.Value = boss;
        try
        {
            await Wait.Until(() => boss!.IsDestroyed || timeService.PlayedSeconds >= end, left);
        }
        finally
        {
            _entering.Value = null;
            uiService.SetHudVisibility(HudElement.All);
        }
    }

    private float TimeFor(BaseStats boss) => settingsService.IsHurried ? Hurried
        : valueTrackerService.GetValue(TrackerKeyConstants.MeetFoe + EnemyConfig.Of(boss)!.Name) == 0 ? FirstTime : Usual;
}
