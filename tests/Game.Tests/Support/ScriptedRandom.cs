using Engine.Loop;
using Engine.Tests;

namespace Game.Tests;

/// <summary>Lets chance give these numbers from 0 to 1, again and again, until disposed. It brings a game if there is none.</summary>
internal sealed class ScriptedRandom : Random, IDisposable
{
    private readonly GameFixture? _game = GameLoop.IsRunning ? null : new();
    private readonly double[] _numbers;
    private int _next;

    public ScriptedRandom(params double[] numbers)
    {
        _numbers = numbers;
        GameRandom.Source = this;
    }

    public void Dispose()
    {
        GameRandom.Source = Shared;
        _game?.Dispose();
    }

    protected override double Sample() => Math.Min(_numbers[_next++ % _numbers.Length], 1 - 1e-9);
}
