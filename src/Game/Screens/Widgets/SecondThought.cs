using Engine.Content;
using Engine.Loop;
using Engine.Objects;

namespace Talvik.Screens.Widgets;

/// <summary>Asks players whether they mean to pay, in the place of what they clicked. A double click is no answer.</summary>
public sealed class SecondThought : Behaviour
{
    private const double DoubleClick = 0.4;

    /// <summary>Shown in turn: what there is to buy, and the question.</summary>
    [Authored(Required = true)] private SceneObject _offer = null!, _question = null!;

    private double _askedAt;

    /// <returns>Whether the player had been asked before this click.</returns>
    public bool Confirm()
    {
        if (_question.Active) return GameTime.RealSeconds >= _askedAt + DoubleClick;
        _askedAt = GameTime.RealSeconds;
        Ask(true);
        return false;
    }

    public void Forget() => Ask(false);

    private void Ask(bool asks) => (_offer.Active, _question.Active) = (!asks, asks);
}
