using Engine.Ui;
using Talvik.Entities;
using Talvik.Screens.CombatHud;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

internal static class HeroCards
{
    /// <summary>The rectangle of a hero's card in the HUD, also of a hidden one.</summary>
    public static UiRect? Find(Character hero) => Guide.Views<CombatCharacterPanelViewModel>(withInactive: true)
        .Find(card => card.Model?.CharacterId == hero.Config.Id)?.Transform as UiRect;
}
