using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Audio;
using Talvik.Common.Streams;
using Talvik.Config;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>
/// What one sees and hears when a fighter falls. Those who cannot be revived fade after a moment and are gone. The others stay where they
/// fell until the fight is over; then they fade too, so that nobody seems to be left behind, and are seen again once they get up.
/// </summary>
public sealed class EntityDeathEffect : Behaviour
{
    [Authored] private EntityDeathEffectConfig _deathConfig = EntityDeathEffectConfig.DefaultWithFade;

    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;

    private CancellationTokenSource? _cancelTaskSource;
    private EntityMaterialsController? _materialsController;
    private float _timeBeforeDespawn, _fadeTime;

    public void SetDeathConfig(EntityDeathEffectConfig config) => _deathConfig = config;

    /// <summary>Waits, fades and destroys the fighter, unless they are revived meanwhile.</summary>
    public async Task FadeDestroy()
    {
        await Fade();
        Object.Destroy();
    }

    protected override void OnStarted()
    {
        _materialsController = Object.Get<EntityMaterialsController>();
        Keep(_configService.ObserveConfig<CombatConfig>()
            .Subscribe(config => (_timeBeforeDespawn, _fadeTime) = (config.FadeStartTimeAfterDeath, config.FadeTimeAfterDeath)));
        var stats = Object.Get<BaseStats>()!;
        Keep(stats.ObserveIsDead().Subscribe(isDead =>
        {
            if (isDead) Fall();
            else Return();
        }));
        Keep(stats.ObserveIsDead().CombineLatest(_encounterService.ObserveEventComplete, static (isDead, isOver) => isDead && isOver)
            .Where(isLeft => isLeft && !_deathConfig.FadeOnDeath).Subscribe(_ => Fade().Detach()));
    }

    protected override void OnDestroyed() => Return();

    private async Task Fade()
    {
        ThreadingUtils.CancelAndDispose(_cancelTaskSource);
        var work = _cancelTaskSource = new CancellationTokenSource();
        await Wait.Seconds(_timeBeforeDespawn + _deathConfig.FadeDelay, work.Token);
        await Wait.Until(() => !_dialogueService.IsTalking, work.Token); // a beaten boss has the last word
        if (_materialsController != null) await _materialsController.Fade(_fadeTime, work);
    }

    private void Fall()
    {
        if (_deathConfig.FadeOnDeath) FadeDestroy().Detach();
        if (Object.Get<BaseStats>()!.IsOffWithLoot)
        {
            _deathConfig.LeaveSFX?.CreateSourceAndPlay(Transform);
            return;
        }
        _deathConfig.DeathVFX?.Copy(Transform.Position, Transform.Rotation).SetupVFX();
        if (_deathConfig.DeathSFX is { } sound) Sound(sound).Detach();
    }

    private async Task Sound(AudioDefinition sound)
    {
        if (_deathConfig.DeathSFXDelay > 0) await Wait.Seconds(_deathConfig.DeathSFXDelay);
        if (!IsDestroyed) sound.CreateSourceAndPlay().Transform.Position = Transform.Position;
    }

    private void Return()
    {
        ThreadingUtils.Stop(ref _cancelTaskSource);
        _materialsController?.EndFade();
    }
}
