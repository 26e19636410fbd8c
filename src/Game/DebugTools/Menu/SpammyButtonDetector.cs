/*
 * Turns a burst of clicks in one upper corner into a single activation event. RegisterTouch
 * filters by position, RegisterButtonPressed counts by time, and Activate publishes to whoever
 * observes.
 */
using Engine.Loop;
using Engine.Streams;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

/// <summary>Watches for quick clicks in an upper corner. The first click only begins the count, so a count of 2 asks for three.</summary>
public sealed class SpammyButtonDetector(SpammyButtonDetector.Side side, float buttonTapSpeedMilliseconds, int buttonTapCount)
{
    private readonly Event<Unit> _activated = new();
    private readonly float _buttonTapTotalTimeMilliseconds = buttonTapCount * buttonTapSpeedMilliseconds;
    /// <summary>
    /// Negative infinity makes the very first click count as slow, so it starts the count at 0.
    /// </summary>
    private double _lastRootButtonPressedTime = double.NegativeInfinity;
    private int _consecutiveRootButtonPressed;

    public enum Side { Left, Right }

    public bool Enabled { get; set; } = true;
    public Observable<Unit> ObserveActivated => _activated;

    /// <param name="position">In pixels from the bottom left.</param>
    public void RegisterTouch(Vector2 position)
    {
        // As shares of the screen the corner is the top quarter by the outer fifth: on 1000 by 800
        // pixels, the right side needs x above 800 and y above 600.
        var share = position / GameScreen.Size;
        if (Enabled && share.Y > 0.75f && (side == Side.Right ? share.X > 0.8f : share.X < 0.2f)) RegisterButtonPressed();
    }

    public void RegisterButtonPressed()
    {
        // With 150 ms and a count of 2, clicks at 0, 100 and 350 ms give 0, 1 and 2, as each gap
        // is below 300, and the third activates.
        bool isQuick = (GameTime.RealSeconds - _lastRootButtonPressedTime) * 1000 < _buttonTapTotalTimeMilliseconds;
        _consecutiveRootButtonPressed = isQuick ? _consecutiveRootButtonPressed + 1 : 0;
        if (_consecutiveRootButtonPressed >= buttonTapCount)
        {
            _consecutiveRootButtonPressed = 0;
            Activate();
        }
        // From a count of 2 on the time stands still, so with a larger buttonTapCount the later
        // clicks are all measured from the second one.
        if (_consecutiveRootButtonPressed < 2) _lastRootButtonPressedTime = GameTime.RealSeconds;
    }

    public void Activate() => _activated.Publish(Unit.Default);
}
