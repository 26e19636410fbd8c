using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Names a storm as it breaks, and tells the three words that end it: the same that the boss's bar keeps until they are answered.
/// </summary>
public sealed class StormSign : MomentSign
{
    [Authored(Required = true)] private Label _name = null!;

    /// <summary>What its blows ask for, in their order, and on what ground that stands.</summary>
    [Authored] private Label[] _words = [];
    [Authored] private Image[] _tags = [];

    /// <summary>The ground of a word, in the order of <see cref="BlowAnswer"/>.</summary>
    [Authored] private Sprite[] _grounds = [];

    /// <summary>Real seconds.</summary>
    [Authored] private float _fadeTime = 0.15f;

    [Inject] private readonly StormBreakService _stormBreakService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_stormBreakService.ObserveMaker.Skip(1).Subscribe(Show));
    }

    private void Show(BaseStats? maker)
    {
        if (maker != null && Storm.Of(maker) is { } storm)
        {
            (_name.Text, _name.Colour) = (storm.Name, storm.Colour);
            foreach (var (place, blow) in storm.Blows.Index())
            {
                var call = GreatBlows.CallOf(blow);
                (_words[place].Text, _tags[place].Sprite) = (GreatBlows.WordFor(call), _grounds[(int)call]);
            }
        }
        Fade(maker != null, maker != null ? _fadeTime : 0); // the heroes' cards come back to its place
    }
}
