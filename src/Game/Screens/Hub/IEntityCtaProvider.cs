using Engine.Ui;
using R3;

namespace Talvik.Screens.Hub;

/// <summary>A behaviour that can ask for the player's attention over its object.</summary>
public interface IEntityCtaProvider
{
    /// <summary>None while there is nothing to ask for.</summary>
    Observable<Cta?> ObserveCta();

    /// <param name="Priority">The largest one of an object is shown.</param>
    sealed record Cta(int Priority, Sprite? Icon);
}
