using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Parties;
using Talvik.Screens.Guidance;

namespace Talvik.Screens.Story;

/// <summary>Moves a line that speaks of the heroes' cards next to the last of them. It is authored beside as many as there can be.</summary>
public sealed class BesideCards : Behaviour
{
    /// <summary>Where it begins as it is authored, in units from the left edge.</summary>
    [Authored] private float _left;

    [Inject] private readonly IPartyService _partyService = null!;

    protected override void OnPlacing()
    {
        if (_partyService.LocalPlayerPartyValue?.Members is not [.., var last] || HeroCards.Find(last) is not { } card) return;
        float end = UIUtils.GetScreenRect(card).Right / GameScreen.Scale;
        ((UiRect)Transform).AnchoredPosition = new Vector2(MathF.Min(0, end - _left), 0);
    }
}
