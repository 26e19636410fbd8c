/*
 * Keys the handlers in CutsceneService, one per value; a kind without one plays nothing.
 */
namespace Talvik.Cutscenes;

public enum CutsceneType
{
    None = 0,
    Summon = 1,
}
