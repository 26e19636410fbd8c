namespace Talvik.Fight;

/// <summary>Auto-play has begun to count down to its choice of a door.</summary>
/// <param name="Delay">Seconds until it chooses.</param>
public readonly record struct ChooseDoorDelayBeginEvent(float Delay, bool ScaledTime);

/// <summary>The countdown to the choice of a door is over.</summary>
public readonly record struct ChooseDoorDelayEndEvent;
