using Engine.Sound;
using Talvik.Host;

namespace Tours;

/// <summary>Lets time pass in a game, and notes which sound effects begin meanwhile.</summary>
public sealed class Ear(WindowlessGame game)
{
    /// <summary>In the order in which they began, with the seconds since this ear began to listen.</summary>
    private readonly List<(string Clip, float Seconds)> _heard = [];

    public float Seconds { get; private set; }

    /// <summary>What a click has started in the frame before is heard too.</summary>
    public void ListenUntil(float seconds)
    {
        for (; Seconds < seconds; Seconds += WindowlessGame.FrameTime)
        {
            foreach (var source in game.Loop.Scenes.FindAll<AudioSource>())
            {
                if (source is not { IsPlaying: true, Loop: false, Clip: { } clip, Time: < 2.5f * WindowlessGame.FrameTime }) continue;
                if (!_heard.Exists(known => known.Clip == clip.AssetName && Seconds - known.Seconds < 0.05f))
                    _heard.Add((clip.AssetName, Seconds));
            }
            game.Frame();
        }
    }

    public override string ToString() => string.Join(", ", _heard.Select(sound => $"{sound.Clip} {sound.Seconds:0.00}"));
}
