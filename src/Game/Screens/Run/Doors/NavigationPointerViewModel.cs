using Engine.Content;
using Engine.Figures;
using Talvik.Navigation;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The arrow on the floor before an open door, in the colour of the danger behind it.</summary>
public sealed class NavigationPointerViewModel : AbstractViewModel<NavigationPointerModel>
{
    [Authored] private Model? _mesh;

    /// <summary>The colour of the mesh's material that is set.</summary>
    [Authored] private string _colourProperty = "_BaseColor";

    protected override void OnStarted() => OnModelChanged();

    protected override void OnModelChanged()
    {
        if (ShowOrHide() && _colourProperty.Length > 0) _mesh?.Material.SetColour(_colourProperty, Model.ArrowColour);
    }
}
