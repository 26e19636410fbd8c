/*
 * Gives each colour channel its own bit, so that sets combine with OR.
 */
namespace Talvik.Common.Maths;

[Flags]
public enum ColorChannels
{
    R = 1,
    G = 2,
    B = 4,
    A = 8,
}
