namespace Talvik.Common.Tween;

/// <summary>Which end of a curve is eased.</summary>
public enum EaseEnd
{
    In,
    Out,
    InOut,
}
