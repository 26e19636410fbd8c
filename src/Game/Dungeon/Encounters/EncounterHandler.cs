using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Chests;
using Talvik.Common.Streams;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Run;

namespace Talvik.Encounters;

/// <summary>The room loop of a run through a realm: it is timed, counts for the realm, and a fallen party can be revived.</summary>
public sealed class EncounterHandler : RoomLoop
{
    private const float IdleDelay = 1;

    /// <summary>The room that is played when the scene is opened without a run.</summary>
    [Authored] private EncounterConfig? _testEncounter;

    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly ChestService _chestService = null!;

    private CancellationTokenSource? _cancellationTokenSource;
    private bool _cleared;

    public void SetTestEncounter(EncounterConfig encounter) => _testEncounter = encounter;

    protected override void OnStarted()
    {
        if (_testEncounter != null && _encounterService.CurrentEncounterValue == null)
            _encounterService.SetEncounter(_testEncounter, startNewEncounter: true);
        base.OnStarted();
        _dungeonService.StartDungeonTimer();
    }

    protected override void OnDestroyed()
    {
        _dungeonService.StopDungeonTimer();
        EnablePlayerControls(true); // the next scene must not inherit an idle party
        if (IsFinished && _dungeonService.IsInRun) _dungeonService.DungeonFinished(_cleared); // the game was closed on the last screens
        base.OnDestroyed();
    }

    protected override async Task ShowResult(bool cleared)
    {
        _cleared = cleared;
        _dungeonService.StopDungeonTimer();
        EnablePlayerControls(false);
        bool revives = await Wait.Answer<bool>(_chestService.ShowDungeonResult);
        EnablePlayerControls(true);
        if (revives) Revive();
        else
        {
            ReturnToHub();
            _dungeonService.DungeonFinished(cleared);
        }
    }

    private void Revive()
    {
        foreach (var member in _partyService.LocalPlayerPartyValue?.Members ?? [])
        {
            var stats = member.Stats;
            stats.ModifyHealth(new HealthChangedSource(stats, stats.GetMaxHealth()) { ThreatValue = 0, Resurrect = true });
        }
        _encounterService.ToggleActiveEncounterScene(true);
        _chestService.HideRewardSummary();
        _dungeonService.PartyRevived();
        _dungeonService.ResumeDungeonTimer();
        IsFinished = false;
    }

    private void EnablePlayerControls(bool enable)
    {
        ThreadingUtils.Stop(ref _cancellationTokenSource);
        _playerService.EnablePlayerControls(enable);
        if (enable) _playerService.GoIdle(false);
        else GoIdleSoon(ThreadingUtils.Restart(ref _cancellationTokenSource)).Detach();
    }

    private async Task GoIdleSoon(CancellationToken token)
    {
        await Wait.Seconds(IdleDelay, token);
        _playerService.GoIdle(true);
    }
}
