using Engine.Content;
using Engine.Ui;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

// Whom it is about. A face is known at first sight, a name only to those who have learnt it.
public sealed partial class StopSign
{
    [Authored] private Image? _face;

    /// <param name="hero">None if it is about nobody, or about all.</param>
    public void ShowFace(BaseStats? hero)
    {
        if (_face == null) return;
        _face.Object.Parent!.Active = hero != null;
        if (hero != null) _face.Sprite = hero.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon;
    }
}
