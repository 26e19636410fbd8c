namespace Engine.Navigation;

public enum PathStatus
{
    /// <summary>Leads to the goal.</summary>
    Complete,
    /// <summary>Leads to the nearest point that can be reached.</summary>
    Partial,
    /// <summary>Leads nowhere.</summary>
    Invalid,
}
