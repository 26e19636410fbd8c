using Engine.Content;
using Engine.Ui;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Treats;

/// <summary>Something out of a chest that does some heroes good until the run ends. The heroes keep it, so it ends with them.</summary>
public sealed class Treat : Asset
{
    [Authored] private string _treatName = "";

    /// <summary>
    /// What it does, so that nobody has to guess. `{change}` stands for how far the factor is from 1, in percent, and `{who}` for whom it helps.
    /// </summary>
    [Authored] private string _deed = "";

    [Authored] private Sprite? _icon;

    /// <summary>Whom it helps. Large ones leave it out: they help everybody.</summary>
    [Authored] private CharacterRole[] _roles = [];

    [Authored] private Stat _stat;

    /// <summary>Factor on that stat.</summary>
    [Authored] private float _factor = 1;

    /// <summary>Only chests of side paths hold it.</summary>
    [Authored] private bool _isLarge;

    public string Name => _treatName;
    public Sprite? Icon => _icon;
    public Stat Stat => _stat;
    public float Factor => _factor;

    /// <param name="helped">By name, as long as these can be read at a glance.</param>
    public string TellDeed(IReadOnlyList<Character?> helped) => _deed.Replace("{change}", $"{MathF.Round(100 * Strength)}\u00A0%")
        .Replace("{who}", helped.Count > 2 ? $"{helped.Count} heroes" : string.Join(" and ", helped.Select(static hero => hero!.Config.Name)));

    /// <summary>How much it changes, upwards or downwards.</summary>
    public float Strength => MathF.Abs(_factor - 1);
    public bool IsLarge => _isLarge;

    /// <summary>The factor by which it makes a hero's power count for more.</summary>
    public float Worth => _stat is Stat.Attack or Stat.MaxHealth ? 1 + Strength / 2 : 1.1f;

    /// <summary>Whether another one changes the same, or helps the same heroes. The large ones help everybody.</summary>
    public bool IsLike(Treat other) => _stat == other._stat || (!_isLarge && _roles.Intersect(other._roles).Any());

    public bool IsForAll => _roles.Length == 0;

    public bool Helps(Character hero) => IsForAll || Array.IndexOf(_roles, hero.Config.Role) >= 0;
}
