using System.Collections;
using Engine.Content;
using Engine.Objects;
using Talvik.Common.Tween;

namespace Talvik.DebugTools.Yard;

/// <summary>Lets the cards below it come one after the other.</summary>
public sealed class CardEntrance : Behaviour
{
    [Authored(Required = true)] private AbstractTweener[] _cards = [];

    /// <summary>Seconds from one to the next.</summary>
    [Authored] private float _step = 0.08f;

    protected override void OnStarted() => Run(Enter());

    private IEnumerator Enter()
    {
        foreach (var card in _cards)
        {
            card.Play();
            yield return new Pause(_step, scaled: false);
        }
    }
}
