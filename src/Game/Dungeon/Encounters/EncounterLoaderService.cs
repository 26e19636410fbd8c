/*
 * Swaps the room that is loaded beside the run's scene. LoadEncounter unloads the last room, loads
 * the next scene additively, maps its exits, places the party, puts in foes and chest, and only
 * then announces that loading is complete. The exit map and the current room are shared state,
 * replaced with each load, so GetNodeTransition answers only for the room mapped last. One
 * cancellation source covers the whole chain: a cancelled load ends in an
 * OperationCanceledException, whereas a scene that cannot be loaded gives null.
 */
using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Objects;
using Engine.Scenes;
using R3;
using Talvik.Common.Services;
using Talvik.Common.Streams;
using Talvik.Config;
using Talvik.Delivery;
using Talvik.Fight;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Scenes;

namespace Talvik.Encounters;

/// <summary>Loads one room at a time beside the run's scene, knows which room lies behind each exit, and puts the party in.</summary>
public sealed class EncounterLoaderService(AssetDeliveryService assetDeliveryService, EncounterService encounterService,
    CombatService combatService, IPartyService partyService, IConfigService configService)
    : IInitializable, IDisposable
{
    /// <summary>
    /// Keyed by the end node that an exit leads to, not by the exit node itself.
    /// </summary>
    private readonly Dictionary<PartyNavNode, EncounterConfig> _nodeTransitionMapping = [];
    private readonly CompositeDisposable _disposables = [];
    /// <summary>
    /// Null while no room is loaded, and also during a load until its scene has a valid root.
    /// </summary>
    private EncounterScene? _room;
    private bool _fogPreloaded;
    private float _hideCharacterPositionOffsetDistance;

    /// <summary>Cancelled when the run's scene goes: a room that is still loading must not appear in the college.</summary>
    private CancellationTokenSource? _load;

    public void Initialize()
    {
        _disposables.Add(encounterService.ObserveActiveEncounterSceneToggle.Subscribe(active => _room?.SceneRoot.Active = active));
        _disposables.Add(configService.ObserveConfig<CombatConfig>()
            .Subscribe(config => _hideCharacterPositionOffsetDistance = config.EncounterStartOffsetDistance));
    }

    public void Dispose()
    {
        _disposables.Dispose();
        CleanUpAllScenes();
    }

    /// <returns>The room with everybody in it; none when it cannot be loaded, and the reason is in the log.</returns>
    public async Task<EncounterSceneRoot?> LoadEncounter(EncounterConfig config)
    {
        var token = ThreadingUtils.Restart(ref _load);
        // Unloading takes no token, so cancellation is checked right after it, before another
        // scene is requested.
        await Unload();
        token.ThrowIfCancellationRequested();
        if (await LoadEncounterScene(config.Scene, token) is not { } room) return null;
        // Stored before the long wait below, so that a load cancelled during that wait leaves a
        // room which the next Unload can still find.
        _room = room;
        encounterService.SetEventCompletion(false);
        encounterService.WipeLootAmount();
        await WaitForLoadedScene(config, room, token);
        return room.SceneRoot.Get<EncounterSceneRoot>();
    }

    /// <summary>The room behind an end node.</summary>
    public EncounterConfig? GetNodeTransition(PartyNavNode transitionNode)
    {
        if (_nodeTransitionMapping.TryGetValue(transitionNode, out var room)) return room;
        var scene = encounterService.CurrentEncounterValue?.Scene;
        Log.Error($"Exit Transform missing on node {transitionNode.Object.Name} in {scene?.AssetName}");
        return null;
    }

    public void CleanUpAllScenes()
    {
        // Cancelling comes first: a load whose scene is not yet in _room is out of Unload's reach,
        // and gets rid of that scene itself once it sees the token.
        ThreadingUtils.Stop(ref _load);
        _nodeTransitionMapping.Clear();
        Unload().Detach();
    }

    private async Task Unload()
    {
        var room = _room;
        // Cleared before the await, so that a second call during the unloading finds nothing and
        // does not unload the same scene twice.
        _room = null;
        if (room is { Scene.IsLoaded: true }) await assetDeliveryService.UnloadScene(room.Scene);
    }

    private async Task<EncounterScene?> LoadEncounterScene(SceneTemplate? template, CancellationToken token)
    {
        if (await TryLoad(template) is not { } scene)
        {
            Log.Error("Unable to load scene: " + template?.AssetName);
            return null;
        }
        var root = scene.Roots.FirstOrDefault(static root => root.Get<EncounterSceneRoot>() != null);
        if (root != null && !token.IsCancellationRequested)
        {
            GameLoop.Current.Scenes.Activate(scene);
            return new EncounterScene(scene, root);
        }
        // Reached when the load was cancelled or no root was found. Nobody else holds the scene
        // yet, so it must be unloaded here before the method throws or returns.
        await assetDeliveryService.UnloadScene(scene);
        token.ThrowIfCancellationRequested();
        Log.Error("No root node found in encounter scene: " + scene.Name);
        return null;
    }

    private async Task<Scene?> TryLoad(SceneTemplate? template)
    {
        if (template == null) return null;
        try
        {
            // The token is not passed on: loading runs to its end even when cancelled, and the
            // caller checks afterwards.
            var result = await assetDeliveryService.LoadSceneAsync(ContentReference.To(template),
                AssetDeliveryService.LoadSceneMode.Additive, AssetDeliveryService.LoadSceneRelationship.Child);
            return result.SceneInstance;
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception(exception);
            return null;
        }
    }

    private async Task WaitForLoadedScene(EncounterConfig config, EncounterScene room, CancellationToken token)
    {
        room.SceneRoot.Active = true;
        MapExits(config, room.SceneRoot);
        // Started once in the life of this service and not awaited, so the room does not wait for
        // the fog.
        if (!_fogPreloaded) combatService.PreloadFog().Detach();
        _fogPreloaded = true;
        await Wait.NextFrame(); // the room's nodes start in it, and so can hear that loading is complete
        await PositionParty(positionOffscreen: config == encounterService.BaseEncounterValue, token);
        await Wait.Until(() => room.SceneRoot.Active, token); // a party that falls in the doorway hides it, and nobody is created unseen
        room.SceneRoot.Get<EncounterSceneRoot>()!.Furnish(config);
        await FigureLoading.UntilBuilt([room.SceneRoot]);
        // The wait for the figures takes no token, so without this check a cancelled load would
        // still be announced as complete.
        token.ThrowIfCancellationRequested();
        encounterService.SetEncounterLoadingComplete();
    }

    /// <summary>An exit that leads to no room is left out, and is reported when the party takes it.</summary>
    private void MapExits(EncounterConfig config, SceneObject root)
    {
        _nodeTransitionMapping.Clear();
        var exits = root.GetAllBelow<PartyNavNode>().Where(static node => node.ExitTransformValue != null);
        // Exits are counted before their doors are looked up: with two transitions and three
        // exits, the third is ignored even if its door is mapped. Where two exits share an end
        // node, the first keeps it.
        foreach (var exit in exits.Take(config.Transitions.Count))
            if (exit.GetEndNode() is { } end && config.RoomBehind(exit) is { } next) _nodeTransitionMapping.TryAdd(end, next);
    }

    private async Task PositionParty(bool positionOffscreen, CancellationToken token)
    {
        while (partyService.LocalPlayerPartyValue == null) await Wait.NextFrame(token);
        var party = partyService.LocalPlayerPartyValue;
        // A copy, because the method waits between its two loops: whoever joins meanwhile is not
        // moved by the second one.
        var members = party.Members.ToArray();
        if (positionOffscreen)
        {
            // The spawn point may not be known yet, so the first room hides the party relative to
            // the world's origin: a distance of 10 gives (0, 0, -10).
            var hidden = new Vector3(0, 0, -_hideCharacterPositionOffsetDistance);
            partyService.SetPartyTransform(new PartyTransform(hidden, Quaternion.Identity), instant: true);
            foreach (var member in members) member.Movement.WarpTo(hidden);
        }
        while (encounterService.SpawnPositionValue == null) await Wait.NextFrame(token);
        var spawn = encounterService.SpawnPositionValue;
        partyService.SetPartyTransform(new PartyTransform(spawn.Position, spawn.Rotation), instant: true);
        // The fallen are put behind the entrance: with the spawn at z = 5, forward (0, 0, 1) and a
        // distance of 10, they lie at z = -5.
        var behindTheDoor = spawn.Position - spawn.Forward * _hideCharacterPositionOffsetDistance;
        foreach (var member in members)
            member.Movement.WarpTo(member.Stats.IsDead ? behindTheDoor : party.GetPartyMemberPosition(member).Position);
        encounterService.SetEncounterPartyInitialised();
    }
}
