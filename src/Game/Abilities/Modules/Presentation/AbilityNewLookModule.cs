using Engine.Content;
using Engine.Figures;
using Engine.Figures.Store;
using Engine.Injection;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Its caster looks different from now on: a coat is off, or a head.</summary>
public sealed class AbilityNewLookModule : AbilityModule
{
    /// <summary>The recipe of the new body.</summary>
    [Authored(Required = true, Names = NameKind.Figure)] private string _figure = "";

    /// <summary>Seconds before it is seen.</summary>
    [Authored(Min = 0)] private float _delay;

    /// <summary>Without one the game goes on unseen.</summary>
    [Inject(Optional = true)] private readonly FigureStore? _store = null;

    /// <summary>Has it built now, so that nobody is gone for a moment when they change.</summary>
    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _ = _store?.Figure(_figure);
    }

    public override void Activate(BaseStats[] targets) => Later(_delay, () => AbilitySource.Object.GetBelow<Model>()?.Figure = _figure);
}
