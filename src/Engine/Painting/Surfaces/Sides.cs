/*
 * Sides are single bits, so a style can combine several and HasFlag can test one.
 */
namespace Engine.Painting.Surfaces;

[Flags]
public enum Sides
{
    None = 0,
    Left = 1,
    Top = 2,
    Right = 4,
    Bottom = 8,
}
