using Engine.Content;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Treats;

/// <summary>Something out of a chest that does some heroes good until the run ends. The heroes keep it, so it ends with them.</summary>
public sealed class Treat : Asset
{
    [Authored] private string _treatName = "";

    /// <summary>
    /// What it does, so that nobody has to guess. `{change}` stands for how far the factor is from 1, in percent, and `{who}` for whom it helps. It
    /// quotes the numbers of its ability as abilities do.
    /// </summary>
    [Authored] private string _deed = "";

    [Authored] private Sprite? _icon;

    /// <summary>Whom it helps. Large ones leave it out: they help everybody.</summary>
    [Authored] private CharacterRole[] _roles = [];

    /// <summary>What it makes more or less of. Left out, it only lends its ability.</summary>
    [Authored] private Stat? _stat;

    /// <summary>Factor on that stat.</summary>
    [Authored] private float _factor = 1;

    /// <summary>What heroes can do with it besides, by themselves: it changes how the player fights, and not only how strong somebody is.</summary>
    [Authored] private PassiveAbility? _ability;

    /// <summary>No squad that has one of these is offered this one, nor the other way round: together they leave nothing to think about.</summary>
    [Authored] private Treat[] _neverWith = [];

    /// <summary>Only chests of side paths hold it.</summary>
    [Authored] private bool _isLarge;

    public string Name => _treatName;
    public Sprite? Icon => _icon;
    public Stat? Stat => _stat;
    public float Factor => _factor;
    public PassiveAbility? Ability => _ability;

    /// <summary>What it is about: two with the same idea are the same thing in another size.</summary>
    public string Idea => _ability?.Name ?? $"{_stat}";

    /// <param name="helped">By name, as long as these can be read at a glance.</param>
    public string TellDeed(IReadOnlyList<Character?> helped)
    {
        string deed = _deed.Replace("{change}", $"{MathF.Round(100 * Strength)}\u00A0%")
            .Replace("{who}", helped.Count > 2 ? $"{helped.Count} heroes" : string.Join(" and ", helped.Select(static hero => hero!.Config.Name)));
        return _ability == null ? deed : AbilityNumbers.FillIn(deed, _ability);
    }

    /// <summary>How much it changes, upwards or downwards.</summary>
    public float Strength => MathF.Abs(_factor - 1);
    public bool IsLarge => _isLarge;

    /// <summary>The factor by which it makes a hero's power count for more.</summary>
    public float Worth => _stat is Stats.Stat.Attack or Stats.Stat.MaxHealth ? 1 + Strength / 2 : 1.1f;

    /// <summary>Whether another one also only makes more or less of something, or helps the same heroes. The large ones help everybody.</summary>
    public bool IsLike(Treat other) => (_ability == null && other._ability == null) || (!_isLarge && _roles.Intersect(other._roles).Any());

    public bool IsSpoiltBy(Treat other) => Array.IndexOf(_neverWith, other) >= 0 || Array.IndexOf(other._neverWith, this) >= 0;

    /// <summary>It does something each time that a foe falls: no help against somebody who fights alone.</summary>
    public bool NeedsManyFoes => _ability?.PassiveTriggerModule is AbilityPassiveOnKillTriggerModule;

    public bool IsForAll => _roles.Length == 0;

    public bool Helps(Character hero) => (IsForAll || Array.IndexOf(_roles, hero.Config.Role) >= 0)
        && (hero.AbilitySet.Supercharge != null || _ability?.OnCastModules.Exists(static module => module is AbilityFillTrickModule) != true);
}
