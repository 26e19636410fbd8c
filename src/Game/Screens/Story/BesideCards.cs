using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Screens.CombatHud;
using Talvik.Tutorials;

namespace Talvik.Screens.Story;

/// <summary>Moves a line that speaks of the heroes' cards next to the last of them. It is authored beside as many as there can be.</summary>
public sealed class BesideCards : Behaviour
{
    /// <summary>Where it begins as it is authored, in units from the left edge.</summary>
    [Authored] private float _left;

    protected override void OnPlacing()
    {
        float end = 0;
        foreach (var card in Guide.Views<CombatCharacterPanelViewModel>())
            end = MathF.Max(end, UIUtils.GetScreenRect((UiRect)card.Transform).Right / GameScreen.Scale);
        if (end > 0) ((UiRect)Transform).AnchoredPosition = new Vector2(MathF.Min(0, end - _left), 0);
    }
}
