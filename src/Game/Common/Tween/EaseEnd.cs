namespace Talvik.Common.Tween;

/// <summary>Where a movement is gentle.</summary>
public enum EaseEnd
{
    In,
    Out,
    InOut,
}
