using Engine.Loop;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Slides a fighter over the floor, for knockbacks and pulls.</summary>
internal static class Push
{
    /// <summary>Pushes those who can be pushed. Without a duration they are there at once.</summary>
    public static void Launch(BaseStats target, Vector3 end, float duration)
    {
        if (target.GetStatValue(Stat.Sturdy) > 0) return;
        end.Y = target.Transform.Position.Y;
        if (duration > 0) Carry(target, end, duration).Detach();
        else Slide.MoveTo(target.Object, end);
    }

    private static async Task Carry(BaseStats target, Vector3 end, float duration)
    {
        target.Object.Get<CharacterMovement>()?.LockMovement(duration);
        var start = target.Transform.Position;
        for (float time = 0; time < duration; time += GameTime.Delta)
        {
            if (!Slide.MoveTo(target.Object, Vector3.Lerp(start, end, time / duration))) return;
            await Wait.NextFrame();
            if (target.IsDestroyed) return;
        }
        Slide.MoveTo(target.Object, end);
    }
}
