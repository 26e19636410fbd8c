using Engine.Streams;
using R3;

namespace Talvik.Rewards;

/// <summary>The model of a screen that shows a reward until it is dismissed.</summary>
public abstract class RewardScreenModel
{
    public Action? DismissClicked;
}

/// <summary>
/// One reward screen's stream. A model that arrives while another still waits for the player takes its turn after that one,
/// since replacing it would strand whoever waits for its dismissal.
/// </summary>
/// <param name="changed">Told when the screen may have begun or ceased to wait for the player.</param>
internal sealed class RewardScreen<T>(Action changed) where T : RewardScreenModel
{
    private readonly CurrentValue<T?> _model = new(null);
    private readonly Queue<T> _waiting = [];

    public Observable<T?> Models => _model;

    public bool AwaitsPlayer => _waiting.Count > 0;

    public void Show(T model, Action? callback, bool hideOnComplete = true)
    {
        model.DismissClicked = () => Dismiss(model, callback, hideOnComplete);
        _waiting.Enqueue(model);
        changed();
        if (_waiting.Count == 1) _model.Value = model;
    }

    public void Hide()
    {
        _waiting.Clear();
        _model.Value = null;
    }

    private void Dismiss(T model, Action? callback, bool hide)
    {
        if (!_waiting.TryPeek(out var shown) || shown != model) return; // a second click
        _waiting.Dequeue();
        if (_waiting.TryPeek(out var next) || hide) _model.Value = next;
        try
        {
            callback?.Invoke();
        }
        finally
        {
            changed(); // only now, or a lesson could start in the instant between two screens
        }
    }
}
