using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using R3;
using Talvik.Common.Maths;
using Talvik.Config;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.Time;

namespace Talvik.Presentation.Cameras;

/// <summary>Frames the party on its way through a room, or the spot of its fight.</summary>
public sealed partial class CameraVirtualEncounter : CameraVirtualBase
{
    private const float OrbitSpeed = 120, RecenterSpeed = 3;
    private const float HoldThreshold = 0.1f; // squared length of an input that stops the recentring
    private const float FighterRadius = 0.6f, FighterHeight = 1.8f; // with what floats over their heads

    private const float AboveBar = 0.14f; // what sticks out above the place of the bar, as a share of its height

    [Authored(Required = true)] private CameraTargetGroup _targetGroup = null!;
    [Authored(Required = true)] private EncounterCameraDolly _cameraFocusDolly = null!;

    /// <summary>The dolly's speed while it follows the party.</summary>
    [Authored] private float _partyFollowSpeed = 10;

    /// <summary>Camera weight of a member in the middle of the picture.</summary>
    [Authored] private float _partyMembersWeight = 1;

    /// <summary>Shares of the picture that a talk covers: its box below, whoever speaks at each side, and hardly anything above.</summary>
    [Authored] private float _talkBelow = 0.31f, _talkBeside = 0.16f, _talkAbove = 0.05f;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly TimeService _timeService = null!;

    private readonly List<CameraTarget> _fighters = [];

    /// <summary>The top of each of them. It stays over their place: the picture does not follow a body that lunges.</summary>
    private readonly List<(BaseStats Who, CameraTarget Seen)> _brows = [];

    /// <summary>The last boss who fell: the squad speaks about it as long as it lies there.</summary>
    private readonly SerialDisposable _fallen = new();

    /// <summary>The place in the fight of a great boss who still stands on its stage: nobody is there yet.</summary>
    private Transform? _emptyPlace;
    private Configuration _configuration = new();
    private Transform? _focusNode;
    private bool _canRotate, _invertX;
    private float _orbitInput;
    private bool _holdsRecentring;

    public override bool RotationEnabled => _canRotate;
    public override Observable<bool> RotationEnabledObservable =>
        _configService.ObserveConfig<CameraConfig>().Select(static config => config.AllowFixedFramedRotation);

    public override void RotateCamera(Vector2 input, bool isPanning)
    {
        _holdsRecentring |= isPanning || input.LengthSquared() > HoldThreshold;
        if (RotationEnabled) _orbitInput = input.X;
    }

    /// <summary>Lowers the camera weight of members that drift out of the picture.</summary>
    /// <param name="camera">None for the main camera.</param>
    public void RefreshPartyMemberWeights(MainCamera? camera)
    {
        camera ??= _cameraService.MainCamera;
        if (camera == null || _focusNode == null) return;
        foreach (var member in _targetGroup.Members)
            if (member.Place is { Object.IsDestroyed: false } place) member.Weight = GetWeight(camera, place.Position);
    }

    protected override void OnStarted()
    {
        SetFollowTarget(_cameraFocusDolly.Transform);
        Keep(_configService.ObserveConfig<CameraConfig>().Subscribe(config =>
        {
            _invertX = config.InvertX;
            Apply(config.CameraConfiguration ?? new Configuration());
        }));
        Keep(RotationEnabledObservable.Subscribe(allowed =>
        {
            _canRotate = allowed;
            _orbitInput = 0;
        }));
        Keep(_navigationService.ObserveActivePartyNode.CombineLatest(_encounterService.ObserveInEvent,
            _partyService.ObservePlayerPartyMembers, static (node, inEvent, members) => (node, inEvent, members))
            .Subscribe(now => Follow(now.node, now.inEvent, now.members)));
        var fighters = _combatService.ObserveAllEnemies.CombineLatest(_partyService.ObservePlayerPartyMembers,
            static (foes, heroes) => foes.Concat(heroes.Select(static hero => hero.Stats)).ToArray()).Select(CombatService.WhoLives).Switch();
        Keep(fighters.Subscribe(all =>
        {
            _fighters.Clear();
            _brows.Clear();
            foreach (var fighter in all)
            {
                float radius = MathF.Max(FighterRadius, fighter.Object.Get<CharacterMovement>()?.Radius * 0.85f ?? 0);
                _fighters.Add(new CameraTarget { Place = fighter.Transform, Weight = 0, Radius = radius, Height = FighterHeight });
                var brow = new CameraTarget { Place = fighter.Transform, Weight = 0, Radius = 0 };
                _brows.Add((fighter, brow));
                _fighters.Add(brow);
            }
            MeasureBrows();
            KeepInSight();
        }));
        if (Camera is { } rig)
        {
            var (below, beside, above) = (rig.CoveredBelow, rig.Hem, rig.CoveredAbove);
            Keep(_dialogueService.ObserveDialogue.Select(static talk => talk is { IsSmall: false }).DistinctUntilChanged()
                .Subscribe(isTalk => (rig.CoveredBelow, rig.Hem, rig.CoveredAbove) =
                    isTalk ? (_talkBelow, _talkBeside, _talkAbove) : (below, beside, above)));
        }
        Keep(_bossEntranceService.ObserveOnStage.Subscribe(boss =>
        {
            _emptyPlace = boss?.Transform;
            KeepInSight();
        }));
        Keep(_cameraService.ObserveSights.Subscribe(_ => KeepInSight()));
        Keep(_fallen);
        Keep(_bossFallService.ObserveFalling.Where(static boss => boss != null).Subscribe(boss =>
            _fallen.Disposable = _cameraService.KeepInSight(boss!.Transform, boss.Object.Get<CharacterMovement>()!.Radius)));
    }

    protected override void OnDisabled() => _orbitInput = 0;

    protected override void OnFrame()
    {
        if (Camera is { } rig)
        {
            rig.IsHeld = _timeService.IsPaused;
            rig.IsSteady = _encounterService.InEvent;
            rig.Pitch = _encounterService.InEvent ? _configuration.FightPitch : _configuration.OffsetReferencePitch;
            if (_canRotate) rig.Orbit += _orbitInput * OrbitSpeed * GameTime.RealDelta * (_invertX ? -1 : 1);
            else if (!_holdsRecentring) rig.Orbit *= MathF.Exp(-RecenterSpeed * GameTime.RealDelta);
        }
        _holdsRecentring = false;
        RefreshPartyMemberWeights(null);
        MeasureBrows();
    }

    /// <summary>Bosses are taller, and look over their bar.</summary>
    private void MeasureBrows()
    {
        foreach (var (who, seen) in _brows)
            if (!who.IsDestroyed) seen.Height = (1 + AboveBar) * (who.HealthBarPosition.Position.Y - who.Transform.Position.Y);
    }

    /// <summary>The narrower the field of view, the further back the camera stands, so that everything keeps its size.</summary>
    private void Apply(Configuration configuration)
    {
        _configuration = configuration;
        if (Camera is not { } rig) return;
        (rig.FieldOfView, rig.WidestView) = (configuration.MinFov, configuration.MaxFov);
        (rig.Pitch, rig.Yaw) = (configuration.OffsetReferencePitch, configuration.OffsetReferenceYaw);
        rig.Distance = configuration.OffsetReferenceDistance * CameraView.HalfHeightOf(configuration.OffsetReferenceFov)
            / CameraView.HalfHeightOf(configuration.MinFov);
        rig.Settle();
    }

    private void Follow(PartyNavNode? node, bool inEvent, Character[] members)
    {
        if (node is { IsDestroyed: false })
        {
            // The picture does not widen for whoever goes through the door: further up the scenery ends.
            Camera?.WidestView = node.NodeType == PartyNodeType.End ? _configuration.MinFov : _configuration.MaxFov;
            var focus = node.OverrideCamera ? node.CameraFocusTransform : null;
            if (node.NodeType == PartyNodeType.Spawn) _cameraFocusDolly.Transform.Position = (focus ?? node.Transform).Position;
            if (focus != null)
            {
                SetGroup([new CameraTarget { Place = _focusNode = focus }]);
                SetFollowTarget(_cameraFocusDolly.Transform);
                _cameraFocusDolly.SetDollyTarget(_targetGroup.Transform, node.CameraSpeed);
            }
            else
            {
                if (inEvent && node.NodeType == PartyNodeType.Event) SetGroup([new CameraTarget { Place = _focusNode = node.Transform }]);
                else SetGroup(members.Where(static member => !member.Stats.IsDead && member.Object.Active)
                    .Select(member => new CameraTarget { Place = member.Movement.AgentTransform, Radius = member.Movement.Radius }));
                SetFollowTarget(_targetGroup.Transform);
                _cameraFocusDolly.SetDollyTarget(_targetGroup.Transform, _partyFollowSpeed);
            }
        }
        RefreshPartyMemberWeights(null);
    }

    private void SetGroup(IEnumerable<CameraTarget> members)
    {
        _targetGroup.Members.Clear();
        _targetGroup.Members.AddRange(members);
        _targetGroup.Center();
        KeepInSight();
    }

    /// <summary>Makes all fighters and announced blows targets too, so that the view widens until they are in the picture.</summary>
    private void KeepInSight()
    {
        if (Camera is not { } rig) return;
        rig.Targets.Clear();
        rig.Targets.AddRange(_targetGroup.Members);
        rig.Targets.AddRange(_fighters.Where(fighter => fighter.Place != _emptyPlace));
        rig.Targets.AddRange(_cameraService.Sights);
    }

    private float GetWeight(MainCamera camera, Vector3 place)
    {
        if (!_configuration.PartyMemberWeightFadeOffEnabled) return _partyMembersWeight;
        var seen = Seen(camera.View, place);
        float share =
            MathF.Max(Share(Vector2.One - Vector2.Abs(seen)), Share(Vector2.One - Vector2.Abs(seen - LookAheadCentre(camera.View))));
        if (_configuration.PartyMemberFadeOffSqrtSmooth) share = MathF.Sqrt(share);
        return float.Lerp(_configuration.PartyMembersFadeOffWeight, _partyMembersWeight, share);

        float Share(Vector2 fromEdge) =>
            VectorUtils.InverseLerp(_configuration.PartyMemberViewportWeightFadeOffMin, _configuration.PartyMemberViewportWeightFadeOffMax,
                fromEdge).MinComponent();
    }

    /// <summary>A world position in the picture, from -1 at the left and lower edge to 1.</summary>
    private static Vector2 Seen(CameraView view, Vector3 place)
    {
        var pixel = view.ToScreen(place);
        var area = view.Viewport;
        return new Vector2((pixel.X - area.Left) / area.Width, (pixel.Y - area.Bottom) / area.Height) * 2 - Vector2.One;
    }
}
