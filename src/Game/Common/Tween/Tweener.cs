/*
 * Plays the authored tween and remembers the interpolator registered last while it runs, so that
 * the animated properties can be restored later.
 */
using Engine.Content;

namespace Talvik.Common.Tween;

/// <summary>Plays one target with one set of parameters.</summary>
public sealed class Tweener : AbstractTweener
{
    /// <summary>Curve and timing.</summary>
    [Authored] private TweenParameters _parameters = new();

    /// <summary>The property that is animated.</summary>
    [Authored] private TweenDefinitionData _definition = new();

    private IInterpolator? _lastInterpolator;

    public override void RestoreState()
    {
        // The field is emptied first, so a second call in a row restores nothing.
        var last = _lastInterpolator;
        _lastInterpolator = null;
        last?.RestoreState();
    }

    protected override Task PlayImpl(CancellationToken cancellationToken)
    {
        _lastInterpolator = null;
        return _definition.PlayTask(_parameters, cancellationToken, OnInterpolatorRegister);
    }

    private void OnInterpolatorRegister(IInterpolator interpolator, bool registered)
    {
        // An interpolator that is unregistered is kept, since restoring may come after the play.
        if (registered) _lastInterpolator = interpolator;
    }
}
