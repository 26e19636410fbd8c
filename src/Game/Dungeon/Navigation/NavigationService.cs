using Engine.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Parties;
using Talvik.Rewards;
using Talvik.Run;
using Talvik.Settings;
using Talvik.UI;

namespace Talvik.Navigation;

/// <summary>Leads the party from node to node. Where the way splits, it lets the player or the countdown choose a door.</summary>
public sealed class NavigationService : IDisposable
{
    private readonly BossFallService _bossFallService;
    private readonly DungeonThemeService _dungeonThemeService;
    private readonly EncounterService _encounterService;
    private readonly DungeonService _dungeonService;
    private readonly EncounterAssetConfig _encounterAssetConfig;
    private readonly RewardIconAssets _rewardIconAssets;
    private readonly UIService _uiService;
    private readonly IPartyService _partyService;
    private readonly CurrentValue<List<(PartyNavNode Node, NextEncounterWorldModel Model)>> _nextEncounterModels = new([]);
    private readonly CurrentValue<NavigationScreenModel?> _navigationScreenModel = new(null);
    private readonly Event<(PartyNavNode Node, EncounterConfig? Encounter)> _nodeChosen = new();
    private readonly CurrentValue<PartyNavNode?> _activePartyNode = new(null);
    private readonly CompositeDisposable _disposables = [];
    private bool _autoChooseDoor;

    /// <summary>The fork whose doors are offered now.</summary>
    private PartyNavNode? _fork;

    public NavigationService(DungeonThemeService dungeonThemeService, EncounterService encounterService, DungeonService dungeonService,
        EncounterAssetConfig encounterAssetConfig, RewardIconAssets rewardIconAssets, UIService uiService, IPartyService partyService,
        IConfigService configService, SettingsService settingsService, BossFallService bossFallService)
    {
        _bossFallService = bossFallService;
        (_dungeonThemeService, _encounterService, _dungeonService) = (dungeonThemeService, encounterService, dungeonService);
        _encounterAssetConfig = encounterAssetConfig;
        (_rewardIconAssets, _uiService, _partyService) = (rewardIconAssets, uiService, partyService);
        _disposables.Add(dungeonService.OnDungeonUpdated.Subscribe(update =>
        {
            var fork = _fork;
            CloseChoice();
            uiService.SetHudVisibility(HudElement.All);
            // After a revive nothing else would offer the doors again.
            if (update.Progress == DungeonProgress.Revive && fork != null) OnNodeCompleteTask(fork).Detach();
        }));
        _disposables.Add(configService.ObserveConfig<AutoCombatConfig>()
            .CombineLatest(settingsService.ObserveAutoPlayActive(), static (config, autoPlay) => config.AutoChooseDoor && autoPlay)
            .Subscribe(chooses => _autoChooseDoor = chooses));
    }

    /// <summary>Where the party goes or stands.</summary>
    public Observable<PartyNavNode?> ObserveActivePartyNode => _activePartyNode;
    public PartyNavNode? ActivePartyNode => _activePartyNode.Value;

    public Observable<(PartyNavNode Node, EncounterConfig? Encounter)> ObserveNodeChosen => _nodeChosen;

    /// <summary>A marker for each door while the player chooses, else none.</summary>
    public Observable<List<(PartyNavNode Node, NextEncounterWorldModel Model)>> ObserveNextEncounterModels() => _nextEncounterModels;

    public Observable<NavigationScreenModel?> ObserveNavigationScreenModel() => _navigationScreenModel;

    /// <summary>The party waits at a fork for the player's choice.</summary>
    public bool IsChoosing => _navigationScreenModel.Value != null;

    /// <summary>Auto-play also decides what else there is to choose on the way.</summary>
    public bool ChoosesByItself => _autoChooseDoor;

    private bool IsFightOver => _encounterService.IsEventComplete && !_bossFallService.IsFalling;

    /// <summary>Everybody has come to a place of this kind.</summary>
    public bool IsPartyAt(PartyNodeType kind) => ActivePartyNode is { IsCompleted: true } node && node.NodeType == kind;

    /// <summary>Sends the party there; at an entrance it stands at once. No fight goes on while it walks.</summary>
    public void SetActivePartyNode(PartyNavNode? node)
    {
        _activePartyNode.Value = node;
        _encounterService.ClearEvent();
        if (node == null) return;
        _partyService.LocalPlayerPartyValue?.TakeStock();
        node.Expect();
        _partyService.SetPartyTransform(node.PartyTransform, instant: node.NodeType == PartyNodeType.Spawn);
        Follow(node).Detach();
    }

    public void ChooseNode(PartyNavNode node, EncounterConfig? encounter)
    {
        CloseChoice();
        if (encounter?.Theme is { } theme) _dungeonThemeService.MarkThemeAsExplored(theme, updateSave: false);
        SetActivePartyNode(node);
        _nodeChosen.Publish((node, encounter));
    }

    /// <summary>Sends the party on from a node that is done. Where the way splits, doors are offered once all loot is in the bag.</summary>
    public async Task OnNodeCompleteTask(PartyNavNode node)
    {
        if (node.ConnectedNodes is [var next]) SetActivePartyNode(next);
        if (node.ConnectedNodes.Count < 2) return;
        await Wait.NextFrame(); // a chest that stands where they have fought opens only then
        await Wait.Until(() => _encounterService.LootItemsInSceneValue == 0 || !IsAt(node));
        if (IsAt(node)) OfferDoors(node);
    }

    public void Dispose() => _disposables.Dispose();

    /// <summary>A side path is shown with all its rooms, the main path with its next one.</summary>
    private static List<EncounterConfig> PathContents(EncounterConfig? first)
    {
        List<EncounterConfig> rooms = [];
        for (var room = first; room != null; room = room.IsBranch ? room.Transitions.Find(static next => next.IsBranch) : null)
            rooms.Add(room);
        return rooms;
    }

    /// <summary>Each door is compared with the next one, the last with the one before it.</summary>
    private static bool IsRightAligned(List<Door> doors, int index) =>
        index < doors.Count - 1 ? doors[index].X > doors[index + 1].X : doors[index - 1].X <= doors[index].X;

    private bool IsAt(PartyNavNode node) => node == ActivePartyNode && !node.IsDestroyed;

    /// <summary>The party goes on from a fight when it is over and its boss lies there, and from anywhere else when everybody has come.</summary>
    private async Task Follow(PartyNavNode node)
    {
        do await Wait.EndOfFrame();
        while (IsAt(node) && !(node.NodeType == PartyNodeType.Event ? IsFightOver : node.IsCompleted));
        if (IsAt(node)) await OnNodeCompleteTask(node);
    }

    private void OfferDoors(PartyNavNode fork)
    {
        _fork = fork;
        _uiService.SetHudVisibility(HudElement.Extras);
        var room = _encounterService.CurrentEncounterValue;
        var doors = fork.ConnectedNodes.Select(exit => new Door(exit, room?.RoomBehind(exit)))
            .OrderBy(static door => door.Encounter?.IsBranch).ToList();
        var party = _partyService.LocalPlayerPartyValue;
        party?.TakeStock();
        int power = _partyService.PlayerStrength;
        _nextEncounterModels.Value = doors.ConvertAll(door => (door.Node, CreateMarker(door.Encounter, power)));

        var hurt = party?.NeedsRest;
        var speaker = party?.Members.Where(static member => !member.Stats.IsDead).OrderBy(member => member == hurt).FirstOrDefault();
        var rooms = doors.ConvertAll(static door => door.Encounter);
        var main = rooms.Find(static room => room is { IsBranch: false });
        string? text = room?.NavigationTextOverride;
        _navigationScreenModel.Value = new NavigationScreenModel(_dungeonThemeService, rooms, speaker?.Config, text, _autoChooseDoor)
        {
            NavigationButtons = [.. doors.Select((door, i) => CreateCard(door, IsRightAligned(doors, i), main, power))],
            CountdownCompleted = () => ChooseAutomatically(doors),
            HurtName = speaker != hurt && rooms.Exists(static room => room is { IsPeaceful: false, Locked: false })
                ? hurt?.Config.Name : null,
        };
    }

    private NavigationButtonModel CreateCard(Door door, bool isRightAligned, EncounterConfig? main, int power)
    {
        var path = PathContents(door.Encounter);
        var party = _partyService.LocalPlayerPartyValue;
        if (path is [{ Type: EncounterType.Healing }, ..]) power = _partyService.RestedStrength; // who fights behind it is as good as new
        var card = new NavigationButtonModel(path, power, _rewardIconAssets, _dungeonThemeService)
        {
            IsRightAligned = isRightAligned,
            CanCharge = party?.NextCharged != null,
            RoomsToRest = door.Encounter?.RoomsToRest + 1,
            OnClicked = () => Take(door),
        };
        card.HasQuest &= _dungeonService.IsQuestOpen;
        if (!card.IsBranch || main == null) return card;
        card.ComesBack = path[^1].Transitions.Contains(main);
        if (card.ComesBack) return card;
        card.MissedRoom = path.Exists(room => room.Type == main.Type) ? null : main.Type;
        card.MissesQuest = main.IsQuestRoom && _dungeonService.IsQuestOpen && !card.HasQuest && !LeadsToQuest(path[^1]);
        card.RestsEarly = path[0].Type == EncounterType.Healing && path[^1].RoomsToRest == null;
        return card;
    }

    private static bool LeadsToQuest(EncounterConfig room) =>
        room.Transitions.FirstOrDefault() is { } next && (next.IsQuestRoom || LeadsToQuest(next));

    private NextEncounterWorldModel CreateMarker(EncounterConfig? room, int squadPower)
    {
        var assets = room == null ? default
            : _encounterAssetConfig.GetEncounterAssets(room.Type, room.IsPeaceful, room.Locked, room.IsBranch);
        int? power = room is { IsPeaceful: true } ? null : room?.ThreatLevel ?? 0;
        return new NextEncounterWorldModel(assets.Icon, assets.Colour, power, squadPower, room?.Locked ?? false);
    }

    private void ChooseAutomatically(List<Door> doors)
    {
        var open = doors.FindAll(static door => door.Encounter is not { Locked: true });
        if (open.Count == 0) Log.Error("No doors available");
        else Take(open.Find(static door => door.Encounter is { IsBranch: false }) ?? open[0]);
    }

    private void Take(Door door)
    {
        _uiService.SetHudVisibility(HudElement.All);
        ChooseNode(door.Node, door.Encounter);
    }

    private void CloseChoice()
    {
        _fork = null;
        _nextEncounterModels.Value = [];
        _navigationScreenModel.Value = null;
    }

    private sealed record Door(PartyNavNode Node, EncounterConfig? Encounter)
    {
        public float X => Node.Transform.Position.X;
    }
}
