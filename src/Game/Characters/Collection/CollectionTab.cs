/*
 * Decides which list of the album is filled, the heroes' or the summons'.
 */
namespace Talvik.Collection;

public enum CollectionTab
{
    Characters = 0,
    Summons = 1,
}
