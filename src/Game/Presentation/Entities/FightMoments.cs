using Engine.Animation;
using Engine.Cameras;
using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound.Mixing;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Common.Objects;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// Gives the great moments of a fight their due. Showtimes, victory and defeat are heard, and when a showtime belongs to a supercharge the
/// eye goes to whoever casts before it sees what comes of it.
/// </summary>
public sealed class FightMoments : Behaviour
{
    /// <summary>Seconds within which all hits are those of one card.</summary>
    private const float AtOnce = 1;

    /// <summary>
    /// From which force on a great blow that got through weighs as much as a supercharge: it has taken an eighth of somebody's health.
    /// </summary>
    private const float HeavyMiss = 0.6f;

    /// <summary>How much further than by the heaviest card a foe is thrown whose great blow was stopped late.</summary>
    private const float LateForce = 1.4f;

    /// <summary>How much of a fallen boss and of a hero has to be in the picture, as a share of their height: words stand above the boss.</summary>
    private const float WithWords = 1.55f, WithHair = 1;

    /// <summary>Metres around each of them.</summary>
    private const float Around = 0.4f;

    private static readonly int Entering = NameHash.Of("Enter"), Striking = NameHash.Of("Cast");

    [Authored(Required = true)] private VirtualCamera _rig = null!;

    /// <summary>Effect around the caster of a supercharge.</summary>
    [Authored] private AbilityVisualEffect? _superchargeEffect;
    [Authored] private AudioDefinition? _superchargeSound;

    /// <summary>
    /// Heard when it strikes, once however many it reaches, and how much the picture shakes then. A great blow that gets through weighs as much.
    /// </summary>
    [Authored] private AudioDefinition? _superchargeStrikeSound;
    [Authored] private float _superchargeShake;

    /// <summary>How much the picture shakes when any other card hits as hard as one can.</summary>
    [Authored] private float _greatHitShake;

    /// <summary>Heard when a card stops or breaks a great blow, and when that was dared late.</summary>
    [Authored] private AudioDefinition? _stoppedSound, _stoppedLateSound;

    /// <summary>How much the picture shakes then.</summary>
    [Authored] private float _stoppedShake, _stoppedLateShake;
    [Authored] private AudioDefinition? _showTimeBeginSound;
    [Authored] private AudioDefinition? _showTimeEndSound;
    [Authored] private AudioDefinition? _entranceSound;
    [Authored] private AudioDefinition? _wonSound;
    [Authored] private AudioDefinition? _lostSound;

    /// <summary>Decibels of music and ambience while a fight is on, so that its blows stand out.</summary>
    [Authored(Max = 0)] private float _musicLevel = -3;

    /// <summary>How far the camera moves in for a supercharge: for so many seconds on whoever casts it, and then on whom it strikes.</summary>
    [Authored] private float _closeness = 0.25f;
    [Authored] private float _closeTime = 0.55f, _strikeTime = 1;

    /// <summary>The same for the last foe, as a card fells it.</summary>
    [Authored] private float _lastBlowCloseness = 0.6f, _lastBlowTime = 0.9f;

    /// <summary>How far the camera moves in on a party that has won, and for how many seconds.</summary>
    [Authored] private float _wonCloseness = 0.3f;
    [Authored] private float _wonTime = 2.4f;

    /// <summary>
    /// The same for a great boss on its stage, for one whose storm breaks, for a smaller one that enters, and for any that falls among the
    /// heroes.
    /// </summary>
    [Authored] private float _stageCloseness = 0.8f, _stormCloseness = 0.42f, _miniBossCloseness = 0.72f, _fallCloseness = 0.5f;

    /// <summary>
    /// Metres above the feet of a great boss, and of any that falls, at which the camera looks: its hat and the faces behind it belong to the
    /// picture.
    /// </summary>
    [Authored] private float _lift = 0.75f;

    /// <summary>Decibels of the music while a boss has the picture for itself.</summary>
    [Authored(Max = 0)] private float _bossMusicLevel = -30;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly StormBreakService _stormBreakService = null!;
    [Inject(Optional = true)] private readonly Mixer? _mixer = null;

    private double _lastStrike = double.NegativeInfinity, _lastNudge = double.NegativeInfinity, _lastStopped = double.NegativeInfinity;
    private Ability? _shown;
    private StageTurn? _watched;
    private float _timeLeft;

    protected override void OnStarted()
    {
        Keep(_combatService.ObserveShowTimeInstance.DistinctUntilChanged().Subscribe(Follow));
        Keep(_encounterService.ObserveInEvent
            .CombineLatest(_partyService.ObservePlayerCharactersDead, static (inEvent, lost) => inEvent && !lost).Subscribe(SetMusicBack));
        Keep(_combatService.OnHealthChanged.Where(static change => change.IsSuperchargeHit).Subscribe(hit =>
        {
            if (Strike() && !_rig.IsMomentAlone) LookAt(hit.Target.Transform, _closeness, _strikeTime);
        }));
        Keep(_combatService.OnHealthChanged.Where(static change => change is { IsSuperchargeHit: false, CardForce: >= 1 })
            .Subscribe(_ => Nudge()));
        Keep(_combatService.OnHealthChanged.Where(static change => change.MissForce >= HeavyMiss).Subscribe(_ => Strike()));
        // Whatever the card takes is taken first, so that both together throw the foe as far as they should.
        Keep(GreatBlows.ObserveStopped(_combatService).Where(IsStoppedByCard)
            .Select(static blow => (Foe: blow.AbilitySource.Stats, IsLate: GreatBlows.WasStoppedLate(blow) && GreatBlows.PaysLate(blow)))
            .SelectMany(static stopped => Observable.NextFrame().Select(_ => stopped)).Subscribe(stopped => SendBack(stopped.Foe, stopped.IsLate)));
        Keep(_combatService.ObserveLastBlow.Subscribe(blow => LookAt(blow.Target.Transform, _lastBlowCloseness, _lastBlowTime)));
        // Whoever talks with the squad shares the picture with it.
        var onStage = _bossEntranceService.ObserveOnStage
            .CombineLatest(_dialogueService.ObserveDialogueActive(), static (boss, talks) => talks ? null : boss);
        Keep(_bossFallService.ObserveFalling
            .CombineLatest(onStage, _bossEntranceService.ObserveEntering, _stormBreakService.ObserveMaker,
                static (falling, onStage, entering, stormy) => falling ?? onStage ?? entering ?? stormy)
            .DistinctUntilChanged().Subscribe(Watch));
        Keep(_bossFallService.ObserveLastWord.Subscribe(ShowWinner));
        Keep(_bossEntranceService.ObserveEntering.Where(static boss => boss != null).Subscribe(boss => Announce(boss!)));
        Keep(_encounterService.ObserveEventComplete
            .CombineLatest(_bossFallService.ObserveFalling, static (won, falling) => won && falling == null)
            .DistinctUntilChanged().Where(static won => won).Subscribe(_ => Win()));
        Keep(_partyService.ObservePlayerCharactersDead.Where(static lost => lost).Subscribe(_ => _lostSound?.CreateSourceAndPlay()));
    }

    protected override void OnDestroyed()
    {
        _mixer?.MuffleMusic = false;
        SetMusicBack(isFighting: false);
    }

    protected override void OnFrame()
    {
        if (_timeLeft <= 0) return;
        _timeLeft -= GameTime.RealDelta;
        if (_timeLeft <= 0 && !_rig.IsMomentAlone) _rig.MomentShare = 0; // unless a talk looks at something by now
    }

    private void SetMusicBack(bool isFighting) =>
        _mixer?.MusicLevel = isFighting && _encounterService.CurrentEncounterValue?.Event != null ? _musicLevel : 0;

    /// <summary>A boss who has the picture for itself faces the player. Then it turns to the squad.</summary>
    private void Watch(BaseStats? boss)
    {
        _rig.MomentTargets.Clear();
        _watched?.FacesPlayer = false;
        _watched = boss?.Object.GetAllBelow<StageTurn>().FirstOrDefault();
        _watched?.FacesPlayer = true;
        if (boss != null)
        {
            bool isGreat = EnemyConfig.Of(boss) is { IsBoss: true };
            (_rig.Moment, _rig.MomentLift) = (_watched?.Transform ?? boss.Transform, isGreat || boss.IsDead ? _lift : 0);
            (_rig.IsMomentAlone, _timeLeft) = (true, 0);
            _rig.MomentShare = boss.IsDead ? _fallCloseness : !isGreat ? _miniBossCloseness
                : Storm.Of(boss) != null ? _stormCloseness : _stageCloseness;
            _mixer?.MusicLevel = _bossMusicLevel;
            return;
        }
        if (_rig.IsMomentAlone) (_rig.MomentShare, _rig.IsMomentAlone) = (0, false);
        SetMusicBack(_encounterService.InEvent);
    }

    /// <summary>A cut: whoever has the last word on a boss is seen to strike, right beside it.</summary>
    private void ShowWinner(LastWord last)
    {
        _rig.Settle();
        if (last.Hero is not { } hero) return;
        foreach (var (who, share) in (ReadOnlySpan<(BaseStats, float)>)[(last.Blow.Target, WithWords), (hero, WithHair)])
        {
            float height = who.HealthBarPosition.Position.Y - who.Transform.Position.Y;
            _rig.MomentTargets.Add(new CameraTarget { Place = who.Transform, Radius = Around, Height = share * height });
        }
        if (!hero.IsDead) hero.Object.GetAllBelow<StageTurn>().FirstOrDefault()?.Object.Get<Animator>()?.States.Play(Striking);
    }

    private void Announce(BaseStats boss)
    {
        _entranceSound?.CreateSourceAndPlay();
        if (EnemyConfig.Of(boss) is { IsBoss: true }) _watched?.Object.Get<Animator>()?.States.Play(Entering);
    }

    private void Win()
    {
        if (_encounterService.CurrentEncounterValue?.Event == null || _combatService.IsLootLost) return;
        _wonSound?.CreateSourceAndPlay();
        if (_partyService.LocalPlayerPartyValue is { } party)
            LookAt(party.Formation.Transform, _wonCloseness, _wonTime);
    }

    /// <summary>Everybody else stays in the picture.</summary>
    private void LookAt(Transform place, float closeness, float time) =>
        (_rig.Moment, _rig.MomentShare, _timeLeft) = (place, closeness, time);

    /// <returns>Whether it is the first hit of several.</returns>
    private bool Strike()
    {
        bool isFirst = GameTime.Seconds - _lastStrike > AtOnce;
        _lastStrike = GameTime.Seconds;
        if (!isFirst) return false;
        _superchargeStrikeSound?.CreateSourceAndPlay();
        _cameraService.ShakeCamera(_superchargeShake);
        return true;
    }

    /// <summary>Once, however many fall to it.</summary>
    private void Nudge()
    {
        if (GameTime.Seconds - _lastNudge > AtOnce) _cameraService.ShakeCamera(_greatHitShake);
        _lastNudge = GameTime.Seconds;
    }

    private bool IsStoppedByCard(Ability blow) => GreatBlows.CallOf(blow) is BlowAnswer.Stop or BlowAnswer.Strike or BlowAnswer.Either
        && !GreatBlows.WasHealedByChoice(blow) && GreatBlows.IsPlayersMerit(blow, _partyService.LocalPlayerPartyValue);

    /// <summary>A great blow that was stopped comes back at its maker. It is heard once, however many were stopped together.</summary>
    private void SendBack(BaseStats? maker, bool isLate)
    {
        if (maker is not { IsDestroyed: false, IsDead: false }) return;
        BlowMotion.Of(maker)?.ThrowBack(isLate ? LateForce : 1);
        if (GameTime.Seconds - _lastStopped > AtOnce)
        {
            (isLate ? _stoppedLateSound : _stoppedSound)?.CreateSourceAndPlay();
            _cameraService.ShakeCamera(isLate ? _stoppedLateShake : _stoppedShake);
        }
        _lastStopped = GameTime.Seconds;
    }

    private void Follow(ShowTimeInstance now)
    {
        if (now.Ability == null && _shown != null) _showTimeEndSound?.CreateSourceAndPlay();
        if (now.Ability != null && _shown == null) _showTimeBeginSound?.CreateSourceAndPlay();
        _shown = now.Ability;
        _mixer?.MuffleMusic = _shown != null;
        if (_rig.IsMomentAlone || _shown == null) return; // a card may have been on its way when a storm broke
        _rig.MomentShare = 0;
        if (now is not { Ability.Type: AbilityType.SuperchargeAbility, Stats: { } caster } || EngineObjectUtils.IsNull(caster)) return;
        LookAt(caster.Transform, _closeness, _closeTime);
        _superchargeSound?.CreateSourceAndPlay();
        _superchargeEffect?.Copy(caster.Transform.Position, caster.Transform.Rotation).SetupVFX();
    }
}
