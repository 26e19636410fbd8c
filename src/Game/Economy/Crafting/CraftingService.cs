namespace Talvik.Crafting;

// STAND-IN: the crafting bench, of which the courtyard needs the way in
public sealed class CraftingService
{
    public void ShowCrafting()
    {
    }
}
