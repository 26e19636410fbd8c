using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;

namespace Talvik.UI;

// STAND-IN: a text that is written letter by letter
public sealed class AnimatedText : Behaviour
{
    [Authored] private float _characterDelay = 0.1f;
    [Authored] private float _whitespaceDelay = 0.1f;

    private readonly CurrentValue<bool> _animating = new(false);
    private CancellationTokenSource? _cancellationToken;
    private string _targetText = "";

    public bool Animating => _animating.Value;
    public Observable<bool> ObserveAnimating => _animating;
    private Label Text => Object.Get<Label>()!;

    public void SetText(string text)
    {
        _targetText = text;
        _animating.Value = true;
        Reveal(text, ThreadingUtils.Restart(ref _cancellationToken)).Detach();
    }

    public void SkipAnimation()
    {
        ThreadingUtils.Stop(ref _cancellationToken);
        Text.Text = _targetText;
        _animating.Value = false;
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _cancellationToken);

    private async Task Reveal(string text, CancellationToken token)
    {
        for (int i = 0; i < text.Length; i++)
        {
            Text.Text = text.Insert(i, "<color=#00000000>") + "</color>";
            await Wait.RealSeconds(char.IsWhiteSpace(text[i]) ? _whitespaceDelay : _characterDelay, token);
        }
        Text.Text = text;
        await Wait.RealSeconds(0.35f, token);
        _animating.Value = false;
    }
}
