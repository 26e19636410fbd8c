using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Streams;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>What one sees and hears when a fighter falls. Those who cannot be revived fade after a moment and are gone.</summary>
public sealed class EntityDeathEffect : Behaviour
{
    [Authored] private EntityDeathEffectConfig _deathConfig = EntityDeathEffectConfig.DefaultWithFade;

    [Inject] private readonly IConfigService _configService = null!;

    private CancellationTokenSource? _cancelTaskSource;
    private EntityMaterialsController? _materialsController;
    private float _timeBeforeDespawn, _fadeTime;

    public void SetDeathConfig(EntityDeathEffectConfig config) => _deathConfig = config;

    /// <summary>Waits, fades and destroys the fighter, unless they are revived meanwhile.</summary>
    public async Task FadeDestroy()
    {
        ThreadingUtils.CancelAndDispose(_cancelTaskSource);
        var work = _cancelTaskSource = new CancellationTokenSource();
        await Wait.Seconds(_timeBeforeDespawn, work.Token);
        if (_materialsController != null) await _materialsController.Fade(_fadeTime, work);
        Object.Destroy();
    }

    protected override void OnStarted()
    {
        _materialsController = Object.Get<EntityMaterialsController>();
        Keep(_configService.ObserveConfig<CombatConfig>()
            .Subscribe(config => (_timeBeforeDespawn, _fadeTime) = (config.FadeStartTimeAfterDeath, config.FadeTimeAfterDeath)));
        Keep(Object.Get<BaseStats>()!.ObserveIsDead().Subscribe(isDead =>
        {
            if (isDead) Fall();
            else Return();
        }));
    }

    protected override void OnDestroyed() => Return();

    private void Fall()
    {
        if (_deathConfig.FadeOnDeath) FadeDestroy().Detach();
        _deathConfig.DeathVFX?.Copy(Transform.Position, Transform.Rotation).SetupVFX();
        if (_deathConfig.DeathSFX is { } sound) sound.CreateSourceAndPlay().Transform.Position = Transform.Position;
    }

    private void Return()
    {
        ThreadingUtils.Stop(ref _cancelTaskSource);
        _materialsController?.EndFade();
    }
}
