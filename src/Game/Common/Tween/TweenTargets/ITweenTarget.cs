namespace Talvik.Common.Tween;

/// <summary>Which property of which object moves, from where to where.</summary>
public interface ITweenTarget
{
    /// <summary>Reads the property as it is now. None when there is nothing to move.</summary>
    IInterpolator? GetInterpolator();
}
