/*
 * Drives a room without any input of its own. Creation sets the encounter and waits for a spawn
 * place and a party, then starts Play once. Play furnishes the room, places the party and waits in
 * turn for the event, the chest and the end node. BeginAgain then heals the party and reloads the
 * scene.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Encounters;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Scenes;

namespace Talvik.DebugTools.RoomTest;

/// <summary>Plays one room in a loop: in, fight, out, and again with everybody well.</summary>
public sealed class DebugEncounterScene : Behaviour
{
    /// <summary>The fight and the chest of the room.</summary>
    [Authored(Required = true)] private EncounterConfig _encounter = null!;
    [Authored(Required = true)] private EncounterSceneRoot _room = null!;

    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    /// <summary>
    /// Each wait in Play takes its token, so disposing of this cancels the wait and the steps after
    /// it do not run.
    /// </summary>
    private readonly CancellationDisposable _left = new();

    protected override void OnCreated()
    {
        Keep(_left);
        _encounterService.SetEncounter(_encounter, startNewEncounter: true);
        // Spawn and party may arrive in either order. Take(1) matters: a later change of one of
        // them would start a second Play beside the first.
        Keep(_encounterService.ObserveSpawnPosition.CombineLatest(_partyService.LocalPlayerParty, static (spawn, party) => (spawn, party))
            .DelayFrame(1, StreamTime.Delays) // all nodes have started by then
            .Where(static now => now.spawn.Exists() && now.party != null).Take(1).Subscribe(now => Play(now.party!, now.spawn!).Detach()));
    }

    private async Task Play(Party party, Transform spawn)
    {
        _room.Furnish(_encounter);
        Place(party, spawn);
        // The event may be complete before the party reaches its node. The wait ends either way,
        // and the check after it keeps a finished event from being triggered again.
        await Wait.Until(() => _encounterService.IsEventComplete || _navigationService.IsPartyAt(PartyNodeType.Event), _left.Token);
        if (!_encounterService.IsEventComplete) _encounterService.TriggerEvent();
        await Wait.Until(() => _encounterService.IsEventComplete, _left.Token);
        party.Cheer(atLength: true);
        // A room without a chest goes straight on to the end node.
        if (_room.Reward is { } chest)
        {
            await Wait.Until(() => chest.IsReached, _left.Token);
            chest.Open();
        }
        await Wait.Until(() => _navigationService.IsPartyAt(PartyNodeType.End), _left.Token);
        BeginAgain();
    }

    private void BeginAgain()
    {
        foreach (var member in _partyService.LocalPlayerPartyValue!.Members) member.Stats.Recover();
        _sceneLoaderService.ReloadCurrentScene();
    }

    private void Place(Party party, Transform spawn)
    {
        // The order counts: the party is moved first, then its members are warped to the places it
        // gives them, and only then is loading reported as complete.
        _partyService.SetPartyTransform(new PartyTransform(spawn.Position, spawn.Rotation), instant: true);
        foreach (var member in party.Members) member.Movement.WarpTo(party.GetPartyMemberPosition(member).Position);
        _encounterService.SetEncounterLoadingComplete(); // nodes watch the party only from then on
    }
}
