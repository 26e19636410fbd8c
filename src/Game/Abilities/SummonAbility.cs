using Engine.Content;

namespace Talvik.Abilities;

/// <summary>An ability that calls an ally for a while. The player collects them.</summary>
public sealed class SummonAbility : Ability
{
    /// <summary>Who comes, as the collection shows it.</summary>
    [Authored] private AbilitySummonModule? _summonModule;

    public AbilitySummonModule? SummonModule { get => _summonModule; set => _summonModule = value; }

    public override void InstantiateModules(Ability source)
    {
        base.InstantiateModules(source);
        _summonModule = _summonModule?.Copy();
    }

    public override void Setup(AbstractAbilitySet source)
    {
        base.Setup(source);
        _summonModule?.Setup(this);
    }

    public override void DestroyModules()
    {
        base.DestroyModules();
        _summonModule?.Destroy();
    }
}
