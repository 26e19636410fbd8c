/*
 * Builds every shape from calls to one abstract DrawLine, so a subclass only has to say how a
 * single line is shown. Ground-plane variants lift their 2D points into space first, and ray
 * variants add the distance to the start. Circles share DrawRing, which works out points in 2D and
 * leaves it to a passed function to place them in the world. The class holds no state of its own,
 * and the optional settings travel unchanged down to DrawLine.
 */
using Engine.Values;
using Talvik.Common.Maths;

namespace Talvik.Common.Drawing;

/// <summary>
/// Draws shapes out of lines, for developers. Every shape takes the colour, the seconds and whether things in front hide it, as lines do.
/// </summary>
public abstract partial class DrawUtil
{
    protected const float Tau = MathUtils.Tau;

    /// <summary>
    /// Shapes pass null on as it is, so the implementation chooses what a missing colour, duration
    /// or depth test means.
    /// </summary>
    public abstract void DrawLine(Vector3 start, Vector3 end, Colour? colour = null, float? duration = null, bool? depthTest = null);

    /// <summary>Draws a line on the ground plane.</summary>
    public void DrawLine3XZ(Vector2 start, Vector2 end, Colour? colour = null, float? duration = null, bool? depthTest = null) =>
        DrawLine(start.ToVector3XZ(), end.ToVector3XZ(), colour, duration, depthTest);

    public void DrawRay(Vector3 start, Vector3 distance, Colour? colour = null, float? duration = null, bool? depthTest = null) =>
        DrawLine(start, start + distance, colour, duration, depthTest);

    public void DrawRay3XZ(Vector2 start, Vector2 distance, Colour? colour = null, float? duration = null, bool? depthTest = null) =>
        DrawLine3XZ(start, start + distance, colour, duration, depthTest);

    /// <summary>Lies flat. Small circles are made of more pieces.</summary>
    public void DrawCircle(Vector3 centre, float radius, float segmentsPerUnit = 20, Colour? colour = null, float? duration = null,
        bool? depthTest = null) =>
        DrawRing(radius, segmentsPerUnit, at => centre + at.ToVector3XZ(), colour, duration, depthTest);

    /// <summary>
    /// With no shift and no turn, the bounds are world coordinates and the edges stay parallel to
    /// the axes.
    /// </summary>
    public void DrawBox(Vector3 min, Vector3 max, Colour? colour = null, float? duration = null, bool? depthTest = null) =>
        DrawBoxNonAA(Vector3.Zero, Quaternion.Identity, min.X, max.X, min.Y, max.Y, min.Z, max.Z, colour, duration, depthTest);

    /// <summary>A box that may be turned.</summary>
    public void DrawBoxNonAA(Vector3 position, Quaternion rotation, float minX, float maxX, float minY, float maxY, float minZ, float maxZ,
        Colour? colour = null, float? duration = null, bool? depthTest = null)
    {
        // The three bits of a corner's number choose minimum or maximum for X (1), Y (2) and Z
        // (4). Two corners share an edge when they differ in one bit.
        for (int corner = 0; corner < 8; corner++)
            for (int side = 1; side < 8; side <<= 1)
                if ((corner & side) == 0) DrawLine(Corner(corner), Corner(corner | side), colour, duration, depthTest);

        // Turns about the zero point of the bounds and only then moves, so a box whose bounds are
        // not centred on zero swings round that point, not round its own middle.
        Vector3 Corner(int sides) => position + Vector3.Transform(
            new Vector3((sides & 1) == 0 ? minX : maxX, (sides & 2) == 0 ? minY : maxY, (sides & 4) == 0 ? minZ : maxZ), rotation);
    }

    public void DrawCone(Vector3 conePoint, Vector3 coneBase, float coneRadius, int vertices = 8, Colour? colour = null,
        float? duration = null, bool? depthTest = null)
    {
        DrawLine(conePoint, coneBase, colour, duration, depthTest);
        // Leaves just the axis, and keeps the division by the number of vertices below from
        // meeting zero.
        if (vertices <= 0) return;
        // From the middle of the base to its rim, at right angles to the axis and level with the
        // ground.
        var spoke = Vector3.Cross(coneBase - conePoint, Vector3.UnitY).SafeNormalise() * coneRadius;
        // One step around the axis: 45 degrees for 8 vertices.
        var turn = Quaternion.CreateFromAxisAngle((coneBase - conePoint).SafeNormalise(), Tau / vertices);
        for (int i = 0; i < vertices; i++)
        {
            // Each spoke is the previous one turned a step further. The last turn comes back to
            // the first spoke, so the rim closes and that spoke gets its lines too.
            var next = Vector3.Transform(spoke, turn);
            DrawLine(coneBase + spoke, coneBase + next, colour, duration, depthTest);
            DrawLine(coneBase, coneBase + next, colour, duration, depthTest);
            DrawLine(conePoint, coneBase + next, colour, duration, depthTest);
            spoke = next;
        }
    }

    public void DrawArrowRay(Vector3 origin, Vector3 length, float pointLength = 0.1f, Vector3? up = null, Colour? colour = null,
        float? duration = null, bool? depthTest = null) =>
        DrawArrow(origin, origin + length, pointLength, up, colour, duration, depthTest);

    /// <param name="up">The head lies flat as seen from there; from above if not told otherwise.</param>
    public void DrawArrow(Vector3 origin, Vector3 end, float pointLength = 0.1f, Vector3? up = null, Colour? colour = null,
        float? duration = null, bool? depthTest = null)
    {
        // Lies across the shaft and at right angles to the up direction, which is what makes the
        // head flat when seen from there.
        Vector3 back = (origin - end).SafeNormalise(),
            side = Vector3.Cross((up ?? Vector3.UnitY).SafeNormalise(), end - origin).SafeNormalise();
        DrawLine(origin, end, colour, duration, depthTest);
        // Two parts sideways to one part back open each stroke about 63 degrees from the shaft.
        // Normalising before scaling makes the stroke pointLength long.
        DrawRay(end, pointLength * (back + 2 * side).SafeNormalise(), colour, duration, depthTest);
        DrawRay(end, pointLength * (back - 2 * side).SafeNormalise(), colour, duration, depthTest);
    }

    private void DrawRing(float radius, float segmentsPerUnit, Func<Vector2, Vector3> place, Colour? colour, float? duration,
        bool? depthTest)
    {
        // The count falls as the radius grows: at 20 per unit, a radius of 0.5 gives 40 pieces and
        // a radius of 2 gives 10.
        float segments = MathF.Ceiling(segmentsPerUnit / radius);
        // A radius of zero makes the quotient infinite or not a number, and an infinite count
        // would keep the loop from ending. A negative count passes here but draws nothing, as the
        // loop never starts.
        if (!float.IsFinite(segments)) return;
        var last = place(new Vector2(radius, 0));
        for (int i = 1; i <= segments; i++)
        {
            // Each angle is worked out from the index instead of being summed up, so rounding does
            // not build up; the last one is a full turn and closes the ring.
            var next = place(VectorUtils.UnitVector2(Tau * i / segments) * radius);
            DrawLine(last, next, colour, duration, depthTest);
            last = next;
        }
    }
}
