/*
 * Tells whether a line shifts by none, half or all its spare room.
 */
namespace Engine.Painting.Text;

public enum TextAlign
{
    Left,
    Centre,
    Right,
}
