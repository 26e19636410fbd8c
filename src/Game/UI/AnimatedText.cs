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
    private const float EndDelay = 0.35f;

    /// <summary>
    /// Seconds by which the last letters may be late before they count as unseen: more of them come at once than anybody expects.
    /// </summary>
    private const float Stutter = 0.1f;

    /// <summary>Seconds before a letter appears.</summary>
    [Authored] private float _characterDelay = 0.1f;

    /// <summary>Seconds that a blank takes.</summary>
    [Authored] private float _whitespaceDelay = 0.1f;

    private readonly CurrentValue<bool> _animating = new(false);
    private readonly Event<int> _lettersShown = new();
    private string _targetText = "";
    private bool _isSeenWhole;
    private CancellationTokenSource? _cancellationToken;

    public bool Animating => _animating.Value;

    /// <summary>Whether a click still asks for the rest of the text: letters are missing, or were until a stutter ended.</summary>
    public bool CanBeSkipped => Animating && !_isSeenWhole;

    private Label Text => field ??= Object.Get<Label>()!;

    public Observable<bool> ObserveAnimating => _animating;

    /// <summary>How many letters of the text can be seen, each time that one more appears.</summary>
    public Observable<int> LettersShown => _lettersShown;

    public void SetText(string text)
    {
        _targetText = text;
        _isSeenWhole = false;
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
        _isSeenWhole = GameTime.RealSeconds - due < Stutter;
        await Wait.RealSeconds(EndDelay, token);
        _animating.Value = false;

        void Show(int letters)
        {
            Text.Text = $"{text[..letters]}<color=#00000000>{text[letters..]}</color>";
            if (letters > 0) _lettersShown.Publish(letters);
        }
    }
}
