using System.Diagnostics;
using Engine.Desktop.Sound;
using Talvik.Host;

namespace Talvik;

/// <summary>A game that a worker has made ready, with all that ends with it.</summary>
internal sealed class LoadedGame(GameContent content, GameHost game) : IDisposable
{
    private readonly SoundOutput _sound = new(game.Mixer.Fill);
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private TimeSpan _last;

    public GameContent Content => content;
    public GameHost Game => game;

    /// <summary>One frame, as long as the time since the last.</summary>
    public void Step()
    {
        var now = _clock.Elapsed;
        game.IsHeard = _sound.IsHeard;
        game.Step((float)(now - _last).TotalSeconds);
        _last = now;
    }

    /// <summary>The time since the last frame does not count, since the game stood still. Else dialogues and timers would jump ahead.</summary>
    public void GoOn() => _last = _clock.Elapsed;

    public void Dispose()
    {
        _sound.Dispose();
        game.Dispose();
        content.Dispose();
    }
}
