/*
 * Notes the object's position at intervals in OnFrame, newest first, and joins the noted places in
 * Paint into a ribbon that narrows and fades towards the oldest.
 */
using Engine.Rendering;

namespace Talvik.Presentation.Effects;

/// <summary>A ribbon along the way that its object has come.</summary>
public sealed class Trail : EffectPart
{
    private const int MostPoints = 16;

    public float Width = 0.2f;

    /// <summary>Length of the trail, in seconds of movement.</summary>
    public float Length = 0.25f;

    public override float WholeTime => 0;

    private readonly RibbonPoint[] _way = new RibbonPoint[MostPoints];
    private int _count;
    private float _noted;

    protected override void OnFrame()
    {
        base.OnFrame();
        // Sixteen points have 15 gaps, so at a Length of 0.25 a place is noted about every 0.017
        // seconds, or once a frame if frames are longer.
        if (_count > 0 && Age - _noted < Length / (MostPoints - 1)) return;
        _noted = Age;
        // Moves all places back by one, which drops the oldest; Array.Copy copes with the overlap.
        Array.Copy(_way, 0, _way, 1, MostPoints - 1);
        _way[0] = new RibbonPoint(Transform.Position, 0);
        _count = Math.Min(_count + 1, MostPoints);
    }

    protected override void Paint(Sprites sprites, float time)
    {
        if (_count < 2) return;
        Span<RibbonPoint> points = stackalloc RibbonPoint[_count];
        for (int i = 0; i < _count; i++)
        {
            float left = 1 - i / (float)(MostPoints - 1);
            // The first point is the present position, so the ribbon stays joined to the object
            // between two notes.
            points[i] = new RibbonPoint(i == 0 ? Transform.Position : _way[i].At, Width * left, Shine * left);
        }
        sprites.Ribbon(points, SpriteMask.Beam, Colour.Linear, Cover);
    }
}
