namespace Engine.Ui;

/// <summary>Knows how much room its object needs.</summary>
public interface IHasSize
{
    /// <param name="axis">0 for the width, then 1 for the height, which may depend on the width given.</param>
    float GetSize(int axis);
}
