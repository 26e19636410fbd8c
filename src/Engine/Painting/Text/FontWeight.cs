/*
 * Picks the font file by member name, the shared typeface by value.
 */
namespace Engine.Painting.Text;

public enum FontWeight
{
    Regular,
    Medium,
    SemiBold,
    Bold,
}
