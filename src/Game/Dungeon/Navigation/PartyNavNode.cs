using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Maths;
using Talvik.Config;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Squad;

namespace Talvik.Navigation;

/// <summary>A waypoint in a room. It completes when the whole party has stood at it for a while.</summary>
public sealed class PartyNavNode : Behaviour
{
    private const float StepsThroughDoor = 5;

    [Authored] private PartyNodeType _nodeType;

    /// <summary>Where the party may go from here.</summary>
    [Authored] private List<PartyNavNode> _connectedNodes = [];

    /// <summary>The door of an exit node.</summary>
    [Authored] private Transform? _exitTransform;

    /// <summary>Where the camera looks instead of at the party.</summary>
    [Authored] private Transform? _cameraFocus;
    [Authored] private float _cameraFollowSpeedOverride;
    [Authored] private bool _useCameraSpeedOverride;

    /// <summary>The formation in which the party walks to this node.</summary>
    [Authored] private PartyNavFormation _navigationFormation;

    /// <summary>Something that moves when the party sets out for here, such as a gate, and the state that it plays.</summary>
    [Authored] private Animator? _activeAnimation;
    [Authored(Names = NameKind.Animation)] private string _activeAnimationClip = "";

    /// <summary>A hero within this distance of their formation slot counts as arrived.</summary>
    [Authored] private float _playerDistanceThreshold = 1;

    /// <summary>Seconds for which everybody has to stand here.</summary>
    [Authored] private float _delayCompletionTime;

    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;

    private readonly CurrentValue<bool> _squadInRange = new(false), _completed = new(false), _conditionsMet = new(false);
    private readonly CompositeDisposable _disposables = [];
    private float _firstNodeDelay, _lastNodeDelay;
    private bool _isActiveNode, _forceTriggered, _encounterLoadingComplete, _isSomebodySpeaking;

    public PartyNodeType NodeType => _nodeType;
    public IReadOnlyList<PartyNavNode> ConnectedNodes => _connectedNodes;

    /// <summary>A node that waits for loot turns incomplete again when more loot appears.</summary>
    public Observable<bool> ObserveNodeCompleted =>
        _completed.CombineLatest(_conditionsMet, static (completed, conditionsMet) => completed && conditionsMet);
    public bool IsCompleted => _completed.Value && _conditionsMet.Value;
    public Observable<bool> ObserveSquadInRange => _squadInRange;
    public bool IsSquadInRange => _squadInRange.Value;
    public PartyTransform PartyTransform => new(Transform.Position, Transform.Rotation);
    public Transform ExitTransform => _exitTransform ?? Transform;
    public Transform? ExitTransformValue => _exitTransform;

    /// <summary>
    /// Where the camera looks, if not at the party. A spawn node that is a fork uses the focus of its first connected node.
    /// </summary>
    public Transform? CameraFocusTransform => _nodeType == PartyNodeType.Spawn && _connectedNodes.Count > 1
        ? _connectedNodes[0].CameraFocusTransform
        : _cameraFocus;
    public bool OverrideCamera => _nodeType == PartyNodeType.Spawn || _useCameraSpeedOverride;
    public float CameraSpeed => _cameraFollowSpeedOverride;

    /// <summary>The end of the way that begins at this node.</summary>
    public static PartyNavNode? GetEndNode(PartyNavNode? node)
    {
        while (node != null && node._nodeType != PartyNodeType.End)
            node = node._connectedNodes.Find(static next => next._nodeType == PartyNodeType.End) ?? node._connectedNodes.FirstOrDefault();
        return node;
    }

    public PartyNavNode? GetEndNode() => GetEndNode(this);

    /// <summary>Completes the node, wherever the party stands.</summary>
    public void ForceTrigger()
    {
        _forceTriggered = true;
        _completed.Value = true;
    }

    /// <summary>The party sets out for here.</summary>
    internal void Expect()
    {
        if (_isActiveNode) return;
        _isActiveNode = true;
        _squadService.SetFormation(_navigationFormation);
        _activeAnimation?.States.Play(_activeAnimationClip.Length > 0 ? _activeAnimationClip : _activeAnimation.States.Current.Name);
    }

    protected override void OnStarted()
    {
        Keep(_configService.ObserveConfig<CombatConfig>()
            .Subscribe(config => (_firstNodeDelay, _lastNodeDelay) = (config.EncounterWarpStartDelay, config.EncounterWarpEndDelay)));
        BeginByType();
        Keep(_dialogueService.ObserveDialogueActive().Subscribe(speaks => _isSomebodySpeaking = speaks));
        Keep(_encounterService.EncounterLoadingComplete.Subscribe(_ => _encounterLoadingComplete = true));
        if (_nodeType == PartyNodeType.WaitForItemsNode)
            Keep(_encounterService.LootItemsInScene.Subscribe(count => _conditionsMet.Value = count == 0));
        else _conditionsMet.Value = true;
    }

    protected override void OnFrame()
    {
        if (_forceTriggered || !_encounterLoadingComplete || !_isActiveNode) return;
        // However long a talk takes, the time that they stand here begins after it: a boss's chest opens only then.
        bool inRange = IsEverybodyHere() && (_completed.Value || !_isSomebodySpeaking);
        if (inRange == _squadInRange.Value) return;
        _disposables.Clear();
        _squadInRange.Value = inRange;
        if (inRange) _disposables.Add(Observable.Timer(TimeSpan.FromSeconds(_delayCompletionTime)).Subscribe(_ => Complete()));
    }

    protected override void OnDestroyed() => _disposables.Dispose();

    private void BeginByType()
    {
        switch (_nodeType)
        {
            case PartyNodeType.Spawn:
                _navigationService.SetActivePartyNode(this);
                _encounterService.RegisterSpawnPoint(Transform, () => _delayCompletionTime = _firstNodeDelay);
                break;
            case PartyNodeType.End when IsInLastRoom:
                _delayCompletionTime = _lastNodeDelay;
                break;
            case PartyNodeType.Effect:
                _encounterService.TriggerEncounterEffect();
                break;
        }
    }

    private bool IsInLastRoom => _encounterService.CurrentEncounterValue is null or { IsLast: true };

    private bool IsEverybodyHere()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return false;
        bool anybody = false;
        foreach (var member in party.Members)
        {
            if (!member.Object.ActiveInScene || member.Stats.IsDead) continue;
            anybody = true; // a party that has fallen after its fight must not move on without walking
            var place = party.Formation.GetPartyMemberPosition(party.Ranks, PartyTransform, member).Position;
            float distance = (member.Transform.Position - place).ToVector2XZ().LengthSquared();
            if (distance > _playerDistanceThreshold * _playerDistanceThreshold) return false;
        }
        return anybody;
    }

    private void Complete()
    {
        _completed.Value = true;
        if (_nodeType == PartyNodeType.End && !IsInLastRoom) GoThroughDoor().Detach();
    }

    /// <summary>They wait for their loot at the door: without them the player would look into an empty room.</summary>
    private async Task GoThroughDoor()
    {
        await Wait.Until(() => IsDestroyed || _encounterService.LootItemsInSceneValue == 0);
        if (IsDestroyed || _navigationService.ActivePartyNode != this) return;
        var behindDoor = PartyTransform with { Position = Transform.Position + Transform.Forward * StepsThroughDoor };
        _partyService.SetPartyTransform(behindDoor, instant: false);
    }
}
