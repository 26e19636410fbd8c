using Engine.Content;
using Engine.Diagnostics;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Scenes;
using R3;
using Talvik.Abilities;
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
    AbilityVFXService abilityVFXService, IPartyService partyService, IConfigService configService, Stage stage)
    : IInitializable, IDisposable
{
    private readonly Dictionary<SceneTemplate, EncounterScene> _loadedScenes = [];
    private readonly Dictionary<PartyNavNode, EncounterConfig> _nodeTransitionMapping = [];
    private readonly CompositeDisposable _disposables = [];
    private bool _fogPreloaded;
    private AbilityFogSettings? _activeFogSettings;
    private float _hideCharacterPositionOffsetDistance;

    /// <summary>Cancelled when the run's scene goes: a room that is still loading must not appear in the hub.</summary>
    private CancellationTokenSource? _load;

    public void Initialize()
    {
        _disposables.Add(abilityVFXService.VFXSettings.Subscribe(settings =>
        {
            if (settings != null) _activeFogSettings = settings.UseFog ? settings.FogSettings : null;
        }));
        _disposables.Add(encounterService.ObserveActiveEncounterSceneToggle.Subscribe(active =>
        {
            foreach (var room in _loadedScenes.Values) room.SceneRoot.Active = active;
        }));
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
        await UnloadAll();
        token.ThrowIfCancellationRequested();
        if (await LoadEncounterScene(config.Scene, token) is not { } room) return null;
        _loadedScenes.Add(config.Scene!, room);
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
        ThreadingUtils.Stop(ref _load);
        _nodeTransitionMapping.Clear();
        UnloadAll().Detach();
    }

    private async Task UnloadAll()
    {
        var rooms = _loadedScenes.Values.ToArray();
        _loadedScenes.Clear();
        foreach (var room in rooms)
            if (room.Scene.IsLoaded) await assetDeliveryService.UnloadScene(room.Scene);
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
        await PreloadFog(); // also the frame in which the room's nodes start, and so can hear that loading is complete
        await PositionParty(positionOffscreen: config == encounterService.BaseEncounterValue, token);
        await Wait.Until(() => room.SceneRoot.Active, token); // a party that falls in the doorway hides it, and nobody is created unseen
        room.SceneRoot.Get<EncounterSceneRoot>()!.Furnish(config);
        await FigureLoading.UntilBuilt([room.SceneRoot]);
        token.ThrowIfCancellationRequested();
        encounterService.SetEncounterLoadingComplete();
    }

    /// <summary>An exit that leads to no room is left out, and is reported when the party takes it.</summary>
    private void MapExits(EncounterConfig config, SceneObject root)
    {
        _nodeTransitionMapping.Clear();
        var exits = root.GetAllBelow<PartyNavNode>().Where(static node => node.ExitTransformValue != null);
        foreach (var exit in exits.Take(config.Transitions.Count))
            if (exit.GetEndNode() is { } end && config.RoomBehind(exit) is { } next) _nodeTransitionMapping.TryAdd(end, next);
    }

    /// <summary>Shows the fog of abilities for one frame behind the black screen, so that its first use in a fight costs nothing.</summary>
    private async Task PreloadFog()
    {
        var fog = _fogPreloaded ? null : new ShowTimeFog(stage);
        _fogPreloaded = true;
        fog?.Begin(_activeFogSettings);
        await Wait.NextFrame();
        fog?.End();
    }

    private async Task PositionParty(bool positionOffscreen, CancellationToken token)
    {
        while (partyService.LocalPlayerPartyValue == null) await Wait.NextFrame(token);
        var party = partyService.LocalPlayerPartyValue;
        var members = party.Members.ToArray();
        if (positionOffscreen)
        {
            var hidden = new Vector3(0, 0, -_hideCharacterPositionOffsetDistance);
            partyService.SetPartyTransform(new PartyTransform(hidden, Quaternion.Identity), instant: true);
            foreach (var member in members) member.Movement.WarpTo(hidden);
        }
        while (encounterService.SpawnPositionValue == null) await Wait.NextFrame(token);
        var spawn = encounterService.SpawnPositionValue;
        partyService.SetPartyTransform(new PartyTransform(spawn.Position, spawn.Rotation), instant: true);
        foreach (var member in members)
        {
            var offset = member.Stats.IsDead
                ? -spawn.Forward * _hideCharacterPositionOffsetDistance
                : party.Formation.GetPartyMemberOffset(members, member);
            member.Movement.WarpTo(spawn.Position + offset);
        }
        encounterService.SetEncounterPartyInitialised();
    }
}
