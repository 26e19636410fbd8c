/*
 * Shows one reward with its icon and label, and makes it clickable if the model has a handler.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Quests;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>One of the things that a quest or a challenge pays.</summary>
public sealed class QuestRewardViewModel : AbstractViewModel<QuestRewardModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private Label _label = null!;
    [Authored] private Button? _button;

    /// <summary>
    /// The inner lambda looks up OnClicked at the click and passes the button's rectangle along. It
    /// runs only from that button, which is why _button cannot be null there.
    /// </summary>
    protected override void OnStarted() => OnClick(_button, model => () => model.OnClicked?.Invoke((UiRect)_button!.Transform));

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _icon.Sprite = model.Icon;
        _label.Text = model.Label;
        _button?.Enabled = model.OnClicked != null;
    }
}

public sealed class QuestRewardPoolViewModel : ViewModelPool<QuestRewardModel>;
