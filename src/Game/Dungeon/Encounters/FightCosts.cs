using Engine.Content;

namespace Talvik.Encounters;

/// <summary>
/// What each fight takes out of a rested squad, as a share of its health. `Fights costs` plays them all and writes it down.
/// </summary>
public sealed class FightCosts : Asset
{
    /// <summary>What a fight costs that is as dangerous as its foes' power says.</summary>
    public const float Usual = 0.86f;

    /// <summary>By the names of the fights.</summary>
    [Authored] private Dictionary<string, float> _costs = [];

    public IReadOnlyDictionary<string, float> All => _costs;

    /// <summary>A fight that nobody has measured costs as much as others.</summary>
    public float Of(EncounterEvent? fight) => fight == null ? 0 : _costs.GetValueOrDefault(fight.AssetName, Usual);
}
