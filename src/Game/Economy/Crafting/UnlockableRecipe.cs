namespace Talvik.Crafting;

// STAND-IN: a recipe of the crafting bench, with the player level that it needs
public struct UnlockableRecipe;
