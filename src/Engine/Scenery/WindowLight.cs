using Engine.Rendering;

namespace Engine.Scenery;

/// <summary>
/// The light of a window with six panes on the floor before it, and the shaft between them. The object stands on the floor below the
/// window.
/// </summary>
public sealed class WindowLight : SpritePainter
{
    public Vector3 Colour = new(0.42f, 0.58f, 1);

    /// <summary>Metres by which the light falls aside for each metre into the room.</summary>
    public float Slant = 0.105f;

    protected internal override void Paint(Sprites sprites, float time)
    {
        for (int column = 0; column < 2; column++)
            for (int row = 0; row < 3; row++)
            {
                float left = column * 0.52f - 0.5f, far = 2.1f + row * 0.98f;
                Pane(sprites, left, left + 0.46f, far + 0.86f, far, SpriteMask.Shaft, 0.50f - 0.07f * row);
                Pane(sprites, left + 0.05f, left + 0.41f, far + 0.78f, far + 0.08f, SpriteMask.Full, 0.20f - 0.035f * row);
            }
        float aside = Slant * 4.6f;
        sprites.Quad(At(aside - 0.5f, 0.05f, 4.6f), At(aside + 0.55f, 0.05f, 4.6f), At(0.45f, 2.9f, 0), At(-0.45f, 2.9f, 0),
            SpriteMask.Shaft, Colour, 0.17f);
    }

    private void Pane(Sprites sprites, float left, float right, float near, float far, SpriteMask mask, float strength) =>
        sprites.Quad(OnFloor(left, near), OnFloor(right, near), OnFloor(right, far), OnFloor(left, far), mask, Colour, strength);

    private Vector3 OnFloor(float aside, float inwards) => At(aside + inwards * Slant, 0.035f, inwards);

    private Vector3 At(float aside, float height, float inwards) => Transform.Position + new Vector3(aside, height, -inwards);
}
