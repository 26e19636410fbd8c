using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;

namespace Talvik.UI;

/// <summary>Reveals the text of its label letter by letter, in real time. Hidden letters keep their room, so that no word jumps.</summary>
public sealed class AnimatedText : Behaviour
{
    /// <summary>Seconds for which a whole text still counts as being revealed.</summary>
    private const float EndDelay = 0.2f;

    /// <summary>Seconds before a letter appears.</summary>
    [Authored] private float _characterDelay = 0.1f;

    /// <summary>Seconds that a blank takes.</summary>
    [Authored] private float _whitespaceDelay = 0.1f;

    private readonly CurrentValue<bool> _animating = new(false);
    private readonly Event<int> _lettersShown = new();
    private string _targetText = "";
    private CancellationTokenSource? _cancellationToken;

    public bool Animating => _animating.Value;

    private Label Text => field ??= Object.Get<Label>()!;

    public Observable<bool> ObserveAnimating => _animating;

    /// <summary>How many letters of the text can be seen, each time that one more appears.</summary>
    public Observable<int> LettersShown => _lettersShown;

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
        double due = GameTime.RealSeconds; // a slow frame brings several letters, or the pace would depend on the frame rate
        for (int i = 0; i < text.Length; i++)
        {
            Show(i);
            due += char.IsWhiteSpace(text[i]) ? _whitespaceDelay : _characterDelay;
            if (due > GameTime.RealSeconds) await Wait.RealSeconds((float)(due - GameTime.RealSeconds), token);
        }
        Show(text.Length);
        await Wait.RealSeconds(EndDelay, token); // from now on, however late: a click may answer a picture without the last letters
        _animating.Value = false;

        void Show(int letters)
        {
            Text.Text = $"{text[..letters]}<color=#00000000>{text[letters..]}</color>";
            if (letters > 0) _lettersShown.Publish(letters);
        }
    }
}
