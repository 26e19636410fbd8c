using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Common.Streams;
using Talvik.Player;
using Talvik.Run;

namespace Talvik.Encounters;

/// <summary>The room loop of a run through a realm: it is timed, counts for the realm, and a fallen party can be revived.</summary>
public sealed class EncounterHandler : RoomLoop
{
    private const float IdleDelay = 1;

    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;

    private CancellationTokenSource? _cancellationTokenSource;
    private bool _cleared;

    protected override void OnStarted()
    {
        base.OnStarted();

        // A run that was given up in the pause menu goes on until the loading screen covers it, and must not end a second time.
        Keep(_dungeonService.OnDungeonUpdated.Where(static update => update.Progress == DungeonProgress.Failed)
            .Subscribe(_ => IsFinished = true));
        _dungeonService.StartDungeonTimer();
    }

    protected override void OnDestroyed()
    {
        _dungeonService.StopDungeonTimer();
        EnablePlayerControls(true); // the next scene must not inherit an idle party
        if (IsFinished && _dungeonService.IsInRun) _dungeonService.DungeonFinished(_cleared); // the game was closed on the last screens
        base.OnDestroyed();
    }

    protected override async Task End(bool cleared)
    {
        _cleared = cleared;
        _dungeonService.StopDungeonTimer();
        EnablePlayerControls(false);
        bool revives = await ShowResult();
        EnablePlayerControls(true);
        if (revives)
        {
            Revive();
            _dungeonService.PartyRevived();
            _dungeonService.ResumeDungeonTimer();
        }
        else
        {
            ReturnToHub();
            _dungeonService.DungeonFinished(cleared);
        }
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
