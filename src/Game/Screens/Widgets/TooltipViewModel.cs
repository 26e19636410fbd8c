using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Loot;
using Talvik.Tooltips;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>The bubble of a tooltip: above its target if there is room, else below, and never outside its area.</summary>
public sealed class TooltipViewModel : AbstractViewModel<TooltipModel>, IPointerDown
{
    /// <summary>The rectangle that bubble and pointer stay in. It is their parent.</summary>
    [Authored(Required = true)] private UiRect _tooltipArea = null!;

    /// <summary>An arrow that points up. It is mirrored to point down.</summary>
    [Authored(Required = true)] private UiRect _pointer = null!;
    [Authored(Required = true)] private UiRect _content = null!;
    [Authored(Required = true)] private Label _title = null!;
    [Authored(Required = true)] private Label _contents = null!;

    /// <summary>Shown when there are rewards.</summary>
    [Authored(Required = true)] private SceneObject _rewardsLayout = null!;
    [Authored(Required = true)] private SceneObject _rewardsContainer = null!;
    [Authored(Required = true)] private RewardItemPreviewViewModel _rewardTemplate = null!;

    /// <summary>The widest that a line of text may be, in units.</summary>
    [Authored] private float _textWidth = 420;

    /// <summary>Units by which the bubble is wider than what it holds.</summary>
    [Authored] private float _margins = 50;

    [Inject] private readonly TooltipService _tooltipService = null!;

    private readonly ViewList<RewardItemPreviewModel> _spawnedRewards = new();

    /// <summary>The present press began on the tooltip itself.</summary>
    private bool _isPressed;
    private bool _mouseDown;

    public void OnPointerDown(PointerPress press) => _isPressed = true;

    protected override void OnStarted() => Keep(_tooltipService.ObserveTooltipModel().Subscribe(model => Model = model));

    protected override void OnFrame()
    {
        bool isDown = GameInput.Current.IsPressed(ControlPaths.PointerButton);
        if (isDown == _mouseDown) return;
        _mouseDown = isDown;
        if (isDown) return;
        if (_isPressed) _isPressed = false;
        else if (Model is { TapToClose: true }) Model.DismissClicked?.Invoke();
    }

    protected override void OnModelChanged()
    {
        _mouseDown = _isPressed = false;
        if (!ShowOrHide()) return;
        _title.ShowUnlessEmpty(Model.Title);
        _contents.ShowUnlessEmpty(Model.Contents);
        _rewardsLayout.Active = Model.Rewards.Count > 0;
        _spawnedRewards.Show(Model.Rewards, _rewardTemplate, _rewardsContainer);
        GameUi.Current.LayOut();
        float words = Math.Min(_textWidth, Math.Max(_title.PreferredWidth, _contents.PreferredWidth));
        float rewards = _rewardsLayout.Active ? _rewardsContainer.Get<LayoutGroup>()?.GetSize(0) ?? 0 : 0;
        _content.SizeDelta = _content.SizeDelta with { X = Math.Max(words, rewards) + _margins };
        GameUi.Current.LayOut(); // the height follows from the width
        var target = Model.TargetScreenRect;
        if (Model.PointAtCenter) Place(target.Middle, target.Middle);
        else Place(target.Middle with { Y = target.Top }, target.Middle with { Y = target.Bottom });
    }

    /// <param name="top">The middle of the target's upper edge, in pixels.</param>
    /// <param name="bottom">The middle of its lower edge.</param>
    private void Place(Vector2 top, Vector2 bottom)
    {
        var (low, high) = (_tooltipArea.LocalMin, _tooltipArea.LocalMin + _tooltipArea.Size);
        float arrow = _pointer.Height, height = arrow + _content.Height;
        bool above = _tooltipArea.FromScreen(top).Y <= high.Y - height;
        var tip = _tooltipArea.FromScreen(above ? top : bottom);
        tip.Y = above ? Math.Max(tip.Y, low.Y) : Math.Max(Math.Min(tip.Y, high.Y), low.Y + height);

        _pointer.Pivot = new Vector2(0.5f, 1);
        _pointer.LocalScale = new Vector3(1, above ? -1 : 1, 1);
        _pointer.LocalPosition = new Vector3(Inside(_pointer), tip.Y, 0);
        _content.Pivot = new Vector2(0.5f, above ? 0 : 1);
        _content.LocalPosition = new Vector3(Inside(_content), tip.Y + (above ? arrow : -arrow), 0);

        float Inside(UiRect part) => Math.Max(low.X + part.Width / 2, Math.Min(tip.X, high.X - part.Width / 2));
    }
}
