using Engine.Content;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Puts a status effect on the targets, or on the caster alone.</summary>
public sealed class AbilityStatusEffectModule : AbilityModule
{
    /// <summary>Seconds before the status effect is applied.</summary>
    [Authored] private float _delay;
    [Authored] private bool _applyStatusOnlyToSelf;
    [Authored] private StatusEffectConfig? _config;

    public override StatusEffectConfig? Leaves => _applyStatusOnlyToSelf ? null : _config;

    public override void Activate(BaseStats[] targets)
    {
        if (_applyStatusOnlyToSelf) targets = AbilitySource.Stats is { } caster ? [caster] : [];
        After(_delay, () => Serve(targets, target => target.StatusEffects?.AddStatusEffect(_config, this)));
    }

    public override float SecondsTo(BaseStats foe) => _delay;
}
