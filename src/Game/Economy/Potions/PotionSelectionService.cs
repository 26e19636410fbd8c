namespace Talvik.Potions;

// STAND-IN: lets the player pack potions for a run
public sealed class PotionSelectionService
{
    public void ShowEditPotionScreen(Action? callback) => callback?.Invoke();
}
