namespace Talvik.UI;

/// <summary>A badge that calls the player: with a number, or an exclamation mark without one.</summary>
public sealed class CtaModel
{
    public bool Visible;
    public int? Count;

    public CtaModel()
    {
    }

    public CtaModel(bool visible) => Visible = visible;

    public CtaModel(int count) => (Visible, Count) = (count > 0, count);
}
