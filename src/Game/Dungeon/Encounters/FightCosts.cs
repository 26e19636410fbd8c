using Engine.Content;

namespace Talvik.Encounters;

/// <summary>
/// How much each fight takes out of a rested squad, beside the middle one of all. `Fights costs` plays them and writes it down.
/// </summary>
public sealed class FightCosts : Asset
{
    /// <summary>What a fight costs that is as dangerous as its foes' power says: those that players meet with a lead are a little easier.</summary>
    public const float Usual = 1.13f;

    /// <summary>By the names of the fights.</summary>
    [Authored] private Dictionary<string, float> _costs = [];

    public IReadOnlyDictionary<string, float> All => _costs;

    /// <summary>A fight that nobody has measured costs as much as others.</summary>
    public float Of(EncounterEvent? fight) => fight == null ? 0 : _costs.GetValueOrDefault(fight.AssetName, Usual);
}
