using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Stats;

// What players have let through is to matter longer than a fight: friends close only a part of such a wound. The rest takes a potion, or a rest.
public sealed partial class BaseStats
{
    /// <summary>
    /// The share of full health that stays open at most, however many great blows have landed. Whoever is healed as well as they can be never looks
    /// as if they needed help.
    /// </summary>
    private const float MostOpen = 0.3f;

    /// <summary>The share of full health that no friend gives back.</summary>
    private float _openWound;

    /// <summary>The health up to which friends can heal.</summary>
    private float Mendable => (1 - _openWound) * GetMaxHealth();

    /// <summary>Friends can do nothing more for this hero: others need them more, however little is missing.</summary>
    internal bool IsMended => Health >= Mendable;

    private void KeepOpen(HealthChangedSource change, float lost)
    {
        if (change is { IsUnannounced: false, StatusEffect: null, Ability: { } blow } && GreatBlows.IsAnnounced(blow))
            _openWound = MathF.Min(MostOpen, _openWound + _combatService.StaysOpen * lost / GetMaxHealth());
    }
}
