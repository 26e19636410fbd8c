using Engine.Injection;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Presentation.Entities;

namespace Talvik.Screens.CombatHud;

/// <summary>The pool of damage texts.</summary>
/// <param name="parentTransform">Parent of the idle texts.</param>
public sealed class DamageTextPool(Container container, DamageTextUI damageTextTemplate, SceneObject parentTransform)
    : ObjectPool<DamageTextUI>
{
    private PowerBracketFontSize _powerBracketFontSize;

    /// <param name="newParent">Where it appears, on top of all others there.</param>
    public DamageTextUI Rent(SceneObject newParent)
    {
        var text = Rent();
        text.Object.SetParent(newParent, keepWorld: false);
        return text;
    }

    /// <summary>Sets the font sizes for texts that are made from now on.</summary>
    public void SetPowerBracketFontSize(PowerBracketFontSize powerBracketFontSize) => _powerBracketFontSize = powerBracketFontSize;

    protected override DamageTextUI CreateInstance()
    {
        var text = damageTextTemplate.Copy(parentTransform, container);
        text.Init(_powerBracketFontSize);
        return text;
    }

    protected override void OnBeforeReturn(DamageTextUI instance)
    {
        base.OnBeforeReturn(instance);
        instance.Object.SetParent(parentTransform, keepWorld: false);
    }
}
