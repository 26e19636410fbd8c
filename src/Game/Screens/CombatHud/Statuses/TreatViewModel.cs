using Engine.Content;
using Engine.Ui;
using Talvik.Treats;
using Talvik.UI;

namespace Talvik.Screens.CombatHud;

/// <summary>On a hero's card: something that does them good until the run ends.</summary>
public sealed class TreatViewModel : AbstractViewModel<Treat>
{
    [Authored(Required = true)] private Image _icon = null!;

    protected override void OnModelChanged() => _icon.Sprite = Model?.Icon;
}

public sealed class TreatPoolViewModel : ViewModelPool<Treat>;
