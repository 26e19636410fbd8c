using Engine.Content;
using Engine.Objects;
using Talvik.Summons;

namespace Talvik.Screens.Heroes;

/// <summary>A summon among those that can be taken along.</summary>
public sealed class SummonSelectionButtonViewModel : SummonCardViewModel<SummonSelectionButtonModel>
{
    [Authored(Required = true)] private SceneObject _equippedOverlay = null!;
    [Authored(Required = true)] private SceneObject _lockedOverlay = null!;

    /// <summary>Shown until the player has left the screen once with the summon on it.</summary>
    [Authored(Required = true)] private SceneObject _newOverlay = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        Show(model, model.SummonName);
        _equippedOverlay.Active = model.Equipped;
        _lockedOverlay.Active = model.Locked;
        _newOverlay.Active = model.New;
    }
}
