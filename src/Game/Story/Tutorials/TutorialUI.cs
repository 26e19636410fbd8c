using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;

namespace Talvik.Tutorials;

/// <summary>An anchor: lets lessons find this piece of interface by an id, from the first time that its object is active.</summary>
public sealed class TutorialUI : UiBehaviour
{
    /// <summary>An element name of the catalogue of anchors.</summary>
    [Authored(Required = true, Declares = NameKind.Anchor)] private string _id = "";

    [Inject] private readonly FtueService _ftueService = null!;

    public string Id => _id;
    public Button? Button { get; private set; }
    public Toggle? Toggle { get; private set; }

    /// <summary>When its button was pressed last, in seconds of the game.</summary>
    public double PressedAt { get; private set; } = double.NegativeInfinity;

    /// <summary>The HUD leaves for the revive offer and the rewards by its group's alpha, while its objects stay active.</summary>
    public bool IsShown => Object.ActiveInScene && !CanvasGroup.Hides(Object);

    protected override void OnCreated()
    {
        Button = Object.GetBelow<Button>();
        Toggle = Object.GetBelow<Toggle>();
        if (Button != null) Keep(Button.Clicked.Subscribe(_ => PressedAt = GameTime.Seconds));
        _ftueService.AddUIElement(this);
    }

    protected override void OnDestroyed() => _ftueService.RemoveUIElement(this);
}
