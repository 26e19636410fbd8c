using Engine.Content;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Takes a fixed number of points.</summary>
public sealed class AbilityRawDamageModule : AbilityFixedDamageModule
{
    [Authored] private int _damage;

    private protected override float DamageFor(BaseStats target) => _damage;
}
