using Engine.Ui;

namespace Talvik.DebugTools.Yard;

/// <summary>A hero of the yard and the portrait that chooses them.</summary>
public sealed class YardHero
{
    public Stroller Hero = null!;
    public Button Portrait = null!;
}
